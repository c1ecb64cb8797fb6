import type { ExpoConfig } from 'expo/config';

const applicationId = 'example.tavrin.app';

// Build settings. The two hosts are fixed for every build; a build names its environment with
// TAVRIN_BUILD_ENV ("staging" or "production") or with a whole TAVRIN_API_BASE_URL.
const config: ExpoConfig = {
  name: 'tavrin',
  slug: 'tavrin',
  scheme: 'pexor',
  version: '1.0.0',
  orientation: 'portrait',
  userInterfaceStyle: 'automatic',
  android: {
    package: applicationId,
    googleServicesFile: './google-services.json',
    allowBackup: false,
    blockedPermissions: [
      'android.permission.RECORD_AUDIO',
      'android.permission.SYSTEM_ALERT_WINDOW',
    ],
  },
  web: { output: 'single', bundler: 'metro' },
  plugins: [
    'expo-router',
    'expo-secure-store',
    'expo-font',
    '@react-native-firebase/app',
    '@react-native-firebase/crashlytics',
  ],
  experiments: { typedRoutes: true },
  extra: {
    productionApiHost: 'api.tavrin.example',
    stagingApiHost: 'staging-api.tavrin.example',
    apiBaseUrl: process.env.TAVRIN_API_BASE_URL,
    buildEnv: process.env.TAVRIN_BUILD_ENV,
    applicationId,
    websiteUrl: 'https://www.tavrin.example',
  },
};

export default config;
