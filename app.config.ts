import type { ExpoConfig } from 'expo/config';
import { withGradleProperties } from 'expo/config-plugins';

const applicationId = 'example.tavrin.app';
const productionApiHost = 'api.tavrin.example';
const stagingApiHost = 'staging-api.tavrin.example';
const inter = 'node_modules/@expo-google-fonts/inter';
const interWeights = [
  '300Light',
  '400Regular',
  '500Medium',
  '600SemiBold',
  '700Bold',
  '800ExtraBold',
];

// Build settings. The two hosts are fixed for every build; a build names its environment with
// TAVRIN_BUILD_ENV ("staging" or "production") or with a whole TAVRIN_API_BASE_URL. TAVRIN_ROUTES is
// another folder for the routes than src/app, for browser tests that add pages.
const config: ExpoConfig = {
  name: 'tavrin',
  slug: 'tavrin',
  scheme: 'pexor',
  version: '1.0.0',
  orientation: 'portrait',
  userInterfaceStyle: 'automatic',
  icon: './assets/icon.png',
  android: {
    package: applicationId,
    googleServicesFile: './google-services.json',
    adaptiveIcon: { foregroundImage: './assets/adaptive-icon.png', backgroundColor: '#0B0D10' },
    allowBackup: false,
    permissions: ['android.permission.POST_NOTIFICATIONS'],
    // Merchants' links to claims (/c/) and welcome gifts (/g/) open the app in place of a browser.
    intentFilters: [
      {
        action: 'VIEW',
        autoVerify: true,
        category: ['BROWSABLE', 'DEFAULT'],
        data: [productionApiHost, stagingApiHost].flatMap((host) =>
          ['/c/', '/g/'].map((pathPrefix) => ({ scheme: 'https', host, pathPrefix })),
        ),
      },
    ],
    // Packages bring these along. People pick pictures in the system's own picker, which needs none of them.
    blockedPermissions: [
      'android.permission.READ_MEDIA_AUDIO',
      'android.permission.READ_MEDIA_IMAGES',
      'android.permission.READ_MEDIA_VIDEO',
      'android.permission.READ_MEDIA_VISUAL_USER_SELECTED',
      'android.permission.RECORD_AUDIO',
      'android.permission.SYSTEM_ALERT_WINDOW',
    ],
  },
  web: { output: 'single', bundler: 'metro', favicon: './assets/icon.png' },
  plugins: [
    ['expo-router', { root: process.env.TAVRIN_ROUTES, sitemap: false }],
    'expo-secure-store',
    [
      'expo-splash-screen',
      {
        image: './assets/splash.png',
        backgroundColor: '#F3F6FB',
        dark: { image: './assets/splash-dark.png', backgroundColor: '#0B0D10' },
      },
    ],
    // Built into the phone's app, the typeface is there before the first screen.
    ['expo-font', { fonts: interWeights.map((name) => `${inter}/${name}/Inter_${name}.ttf`) }],
    '@react-native-firebase/app',
    '@react-native-firebase/crashlytics',
  ],
  experiments: { typedRoutes: true },
  extra: {
    productionApiHost,
    stagingApiHost,
    // Pictures that a chat message names load from nowhere else.
    productionMediaHost: 'media.tavrin.example',
    stagingMediaHost: 'staging-media.tavrin.example',
    apiBaseUrl: process.env.TAVRIN_API_BASE_URL,
    buildEnv: process.env.TAVRIN_BUILD_ENV,
    applicationId,
    websiteUrl: 'https://www.tavrin.example',
  },
};

/** The plain storage keeps each payment that the device has ever made. By itself it ends at 6 MB. */
const STORAGE_MB = 100;

export default withGradleProperties(config, (android) => {
  const key = 'AsyncStorage_db_size_in_MB';
  const others = android.modResults.filter((entry) => !('key' in entry && entry.key === key));
  android.modResults = [...others, { type: 'property', key, value: String(STORAGE_MB) }];
  return android;
});
