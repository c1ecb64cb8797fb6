import type { LoadCrashReports } from './types';

export type { CrashReports } from './types';

export const loadCrashReports: LoadCrashReports = async () => {
  const client = await import('@react-native-firebase/crashlytics');
  const crashlytics = client.getCrashlytics();
  return {
    setCollectionEnabled: async (isEnabled) => {
      await client.setCrashlyticsCollectionEnabled(crashlytics, isEnabled);
    },
    setUserId: async (userId) => {
      await client.setUserId(crashlytics, userId);
    },
    setAttributes: async (attributes) => {
      await client.setAttributes(crashlytics, attributes);
    },
    log: (line) => client.log(crashlytics, line),
    recordError: (error, label) => client.recordError(crashlytics, error, label),
  };
};
