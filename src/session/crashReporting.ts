/*
 * Binds createCrashReporting to the platform's crash service and the app's own details, giving all
 * importers the same two reporting functions.
 */
import { appInfo } from '@/platform/appInfo';
import { crashReports } from '@/platform/crashReports';

import { createCrashReporting } from './createCrashReporting';

export const { setupCrashReporting, recordCrashError } = createCrashReporting({
  crashReports,
  isPreviewClient: appInfo.isPreviewClient,
  app: {
    bundle: appInfo.settings.applicationId,
    version: appInfo.version,
    buildVersion: appInfo.buildVersion,
  },
});
