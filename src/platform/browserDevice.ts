import type { BiometricErrorCode } from './biometrics/types';
import type { PushMessageData } from './pushMessages/types';

/**
 * The phone that a browser stands in for. People steer it from the console, tests from their scripts:
 *
 *     tavrinDevice.biometrics = 'refuse'     the answer to every prompt until it is set again
 *     tavrinDevice.crashReports.errors       what the crash reports would hold
 *
 * A script that runs before the page's own may set `globalThis.tavrinDevice = { … }` with some of the
 * fields. No secret belongs in here: every script of the page can read it.
 */
type BrowserDevice = {
  /** "ask" leaves the answer to the person; an error code plays a prompt that ends with it. */
  biometrics: 'ask' | 'accept' | 'refuse' | 'unavailable' | BiometricErrorCode;
  /** Whether the person lets the app show notifications. */
  allowsNotifications: boolean;
  /** The data of the notification that launched the app; to be set before the page's own scripts. */
  launchNotification?: PushMessageData;
  /** What the app store would remember of the installation: "tavrin_claim=" and an encoded link. */
  installReferrer?: string;
  crashReports: {
    isCollecting: boolean;
    userId?: string;
    attributes: Record<string, string>;
    log: string[];
    errors: { name: string; message: string }[];
  };
};

declare global {
  var tavrinDevice: Partial<BrowserDevice> | undefined;
}

export const browserDevice: BrowserDevice = {
  biometrics: 'ask',
  allowsNotifications: true,
  crashReports: { isCollecting: false, attributes: {}, log: [], errors: [] },
  ...globalThis.tavrinDevice,
};
globalThis.tavrinDevice = browserDevice;
