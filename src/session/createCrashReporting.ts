import type { CrashReporter, CrashReports } from '@/platform/crashReports/types';

import type { SessionIdentity } from './types';

type Dependencies = {
  crashReports: CrashReports;
  isPreviewClient: boolean;
  app: { bundle: string; version: string; buildVersion: string };
};

function userIdOf(identity: SessionIdentity | null) {
  if (!identity) return undefined;
  return identity.loginType === 'consumer'
    ? `consumer:${identity.did}`
    : `merchant-staff:${identity.staffId}`;
}

function attributesOf(identity: SessionIdentity | null): Record<string, string> {
  if (identity?.loginType !== 'staff-email') {
    return { app_role: 'consumer', login_type: identity?.loginType ?? 'anonymous' };
  }
  return {
    app_role: 'merchant_staff',
    login_type: identity.loginType,
    merchant_id: identity.merchantId,
    staff_id: identity.staffId,
    staff_role: identity.staffRole,
    ...(identity.subWalletId && { sub_wallet_id: identity.subWalletId }),
  };
}

/** Tells the crash reports who uses the app. Never fails: a lost report must not cost the app. */
export function createCrashReporting({ crashReports, isPreviewClient, app }: Dependencies) {
  let client: Promise<CrashReporter | undefined> | undefined;
  let hasWarned = false;

  function load() {
    if (isPreviewClient) return Promise.resolve(undefined);
    client ??= crashReports.load().catch((error) => {
      if (!hasWarned) console.warn('[crashlytics.load] failed:', error);
      hasWarned = true;
      client = undefined; // the next report tries again
      return undefined;
    });
    return client;
  }

  async function setupCrashReporting(identity: SessionIdentity | null): Promise<void> {
    try {
      const reporter = await load();
      if (!reporter) return;
      await reporter.enableCollection();
      const userId = userIdOf(identity);
      if (userId) await reporter.setUserId(userId);
      await reporter.setAttributes({
        app_bundle: app.bundle,
        app_version: app.version,
        build_version: app.buildVersion,
        platform: 'android',
        ...attributesOf(identity),
      });
      reporter.log('Crash reporting initialized');
    } catch (error) {
      console.warn('[crashlytics.setupCrashReporting] failed:', error);
    }
  }

  async function recordCrashError(error: unknown, label: string): Promise<void> {
    try {
      const reporter = await load();
      reporter?.recordError(error instanceof Error ? error : new Error(String(error)), label);
    } catch (failure) {
      console.warn('[crashlytics.recordCrashError] failed:', failure);
    }
  }

  return { setupCrashReporting, recordCrashError };
}
