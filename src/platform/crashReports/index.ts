import type { CrashReports } from './types';

export type * from './types';

export const crashReports: CrashReports = {
  async load() {
    const service = await import('@react-native-firebase/crashlytics');
    const client = service.getCrashlytics();
    return {
      async enableCollection() {
        await service.setCrashlyticsCollectionEnabled(client, true);
      },
      async setUserId(userId) {
        await service.setUserId(client, userId);
      },
      async setAttributes(attributes) {
        await service.setAttributes(client, attributes);
      },
      log: (line) => service.log(client, line),
      recordError: (error, name) => service.recordError(client, error, name),
    };
  },
};
