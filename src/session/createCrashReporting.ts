/*
 * Passes the signed-in person and caught errors on to a crash service that is loaded at the first
 * report. Both reporting functions get the service from one shared load, do nothing when it gives
 * none, and turn failures into console warnings. As each waits for that load itself, neither has
 * to be called before the other.
 */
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

/** Names every attribute each time: one that isn't named would keep what the last person left. */
function attributesOf(identity: SessionIdentity | null): Record<string, string> {
  const staff = identity?.loginType === 'staff-email' ? identity : undefined;
  return {
    app_role: staff ? 'merchant_staff' : 'consumer',
    login_type: identity?.loginType ?? 'anonymous',
    merchant_id: staff?.merchantId ?? '',
    staff_id: staff?.staffId ?? '',
    staff_role: staff?.staffRole ?? '',
    sub_wallet_id: staff?.subWalletId ?? '',
  };
}

/** Tells the crash reports who uses the app. Never fails: a lost report must not cost the app. */
export function createCrashReporting({ crashReports, isPreviewClient, app }: Dependencies) {
  let client: Promise<CrashReporter | undefined> | undefined;
  // Isn't set back, so a service that stays missing gives one load warning however many reports
  // try it.
  let hasWarned = false;

  function load() {
    if (isPreviewClient) return Promise.resolve(undefined);
    // Keeps the promise, not the loaded client, so reports that come during loading share one
    // load. The catch makes it resolve to undefined, which callers take as having nobody to report
    // to.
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
      // Anything can be thrown, so other values are wrapped: the string 'text' becomes an Error
      // with that message.
      reporter?.recordError(error instanceof Error ? error : new Error(String(error)), label);
    } catch (failure) {
      console.warn('[crashlytics.recordCrashError] failed:', failure);
    }
  }

  return { setupCrashReporting, recordCrashError };
}
