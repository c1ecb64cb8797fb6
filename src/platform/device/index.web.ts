/**
 * What stands in for the phone in a browser. People steer it from the console and tests from their
 * scripts, through `tavrinDevice`. It holds no secret.
 */
export type BrowserDevice = {
  biometrics: {
    hasHardware: boolean;
    isEnrolled: boolean;
    /** What the next prompts answer: "success" or an error code. When empty, the browser asks. */
    answers: string[];
  };
  push: { isPermitted: boolean };
  /** What the crash reports would hold. */
  crashes: { userId?: string; attributes: Record<string, string>; lines: string[] };
};

declare global {
  var tavrinDevice: Partial<BrowserDevice> | undefined;
}

// A test may have described its device before the app loaded.
export const browserDevice: BrowserDevice = {
  biometrics: { hasHardware: true, isEnrolled: true, answers: [] },
  push: { isPermitted: true },
  crashes: { attributes: {}, lines: [] },
  ...globalThis.tavrinDevice,
};
globalThis.tavrinDevice = browserDevice;
