/** Why a prompt ended without success. */
export type BiometricErrorCode =
  // The device can't ask: nothing to ask with, no finger or face stored, no passcode set.
  | 'not_available'
  | 'not_enrolled'
  | 'passcode_not_set'
  // The person didn't pass, or didn't want to.
  | 'authentication_failed'
  | 'user_cancel'
  | 'user_fallback'
  | 'lockout'
  // The prompt ended on its own.
  | 'app_cancel'
  | 'system_cancel'
  | 'timeout'
  | 'unable_to_process'
  | 'no_space'
  | 'invalid_context'
  | 'unknown';

export type BiometricResult = { success: true } | { success: false; error: BiometricErrorCode };

export type BiometricPrompt = {
  promptMessage: string;
  cancelLabel: string;
  /** Leaves out the device's passcode as the other way to answer. */
  disableDeviceFallback?: boolean;
};

export type Biometrics = {
  hasHardware(): Promise<boolean>;
  isEnrolled(): Promise<boolean>;
  authenticate(prompt: BiometricPrompt): Promise<BiometricResult>;
};
