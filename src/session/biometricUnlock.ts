import { biometrics } from '@/platform/biometrics';
import type { BiometricResult } from '@/platform/biometrics/types';
import { plainStore } from '@/platform/plainStore';

import type { SessionIdentity } from './types';

export type PromptResult = BiometricResult;

export const MAX_UNLOCK_FAILURES = 3;

/** Errors after which the device can't ever say who is holding it. */
const UNRECOVERABLE = new Set(['not_available', 'not_enrolled', 'passcode_not_set']);

export const isUnrecoverableUnlockError = (error: string | undefined) =>
  error !== undefined && UNRECOVERABLE.has(error);

export const shouldForceLogout = (failures: number, error: string | undefined) =>
  failures >= MAX_UNLOCK_FAILURES || isUnrecoverableUnlockError(error);

/** The name under which a person's choices about unlocking are kept on this device. */
export function biometricIdentityKey(identity: SessionIdentity | null): string | undefined {
  if (!identity) return undefined;
  return identity.loginType === 'staff-email' ? `staff:${identity.email}` : identity.did;
}

/** `appLock.ts` knows under which names a person's lock stands. */
export const LOCK_PREFIX = 'biometricEnabled:';
const offeredKey = (identityKey: string) => `biometricPromptShown:${identityKey}`;
const isOn = async (key: string) => (await plainStore.getItem(key)) === 'true';

export const isBiometricEnabled = (identityKey: string) => isOn(LOCK_PREFIX + identityKey);

export const setBiometricEnabled = (identityKey: string, isEnabled: boolean) =>
  plainStore.setItem(LOCK_PREFIX + identityKey, String(isEnabled));

/** Whether the person was already asked to turn unlocking on; nobody is asked twice. */
export const hasPromptBeenShown = (identityKey: string) => isOn(offeredKey(identityKey));

export const setPromptShown = (identityKey: string) =>
  plainStore.setItem(offeredKey(identityKey), 'true');

export const isBiometricAvailable = async () =>
  (await biometrics.hasHardware()) && (await biometrics.isEnrolled());

export const authenticateDetailed = (
  promptMessage: string,
  { disableDeviceFallback = false } = {},
): Promise<PromptResult> =>
  biometrics.authenticate({ promptMessage, cancelLabel: 'Cancel', disableDeviceFallback });

export const authenticate = async (
  promptMessage: string,
  options?: { disableDeviceFallback?: boolean },
) => (await authenticateDetailed(promptMessage, options)).success;
