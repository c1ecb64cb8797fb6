import { t } from '@/i18n';
import { plainStore } from '@/platform/plainStore';
import { normalizeEmail } from '@/services/api/normalizeEmail';
import type { AuthUser } from '@/services/api/types';

import { authStore } from './authStore';
import {
  authenticateDetailed,
  isBiometricEnabled,
  isUnrecoverableUnlockError,
  LOCK_PREFIX,
  setBiometricEnabled,
} from './biometricUnlock';

/** Whose lock it is: one person has one, whichever of their wallets is chosen. */
type LockHolder = Partial<Pick<AuthUser, 'walletAddress' | 'email'>>;

/**
 * All names that the lock stands under. It used to be kept for each wallet: the personal one by its
 * address, in the spelling of that day, a store's by the e-mail of whoever works there.
 */
async function lockNamesOf({ walletAddress, email }: LockHolder): Promise<string[]> {
  const known = [walletAddress?.toLowerCase(), email && `staff:${normalizeEmail(email)}`];
  const keys = await plainStore.getAllKeys();
  return keys
    .filter((key) => key.startsWith(LOCK_PREFIX))
    .map((key) => key.slice(LOCK_PREFIX.length))
    .filter((name) => known.includes(name.toLowerCase()));
}

export async function isAppLocked(holder: LockHolder): Promise<boolean> {
  const names = await lockNamesOf(holder);
  return (await Promise.all(names.map(isBiometricEnabled))).includes(true);
}

export async function clearBiometricPreferences(holder: LockHolder): Promise<void> {
  const names = await lockNamesOf(holder);
  await plainStore.removeItems(names.map((name) => LOCK_PREFIX + name));
}

export const setAppLock = (account: AuthUser, isOn: boolean) =>
  isOn ? setBiometricEnabled(account.walletAddress, true) : clearBiometricPreferences(account);

/** Whoever is signed in; after a sign-out still the last one. */
export async function currentLockHolder(): Promise<LockHolder | null> {
  const user = await authStore.getAuthUser();
  if (user) return user;
  const identity = await authStore.getSessionIdentity(); // what older versions of the app stored
  if (!identity) return null;
  return identity.loginType === 'consumer' ? { walletAddress: identity.did } : identity;
}

/** Whether the app opens only for whoever is signed in. */
export async function isCurrentAccountLocked(): Promise<boolean> {
  const holder = await currentLockHolder();
  if (!holder || !(await isAppLocked(holder))) return false;
  // It may stand under the e-mail alone, and would be lost when that changes.
  const { walletAddress } = holder;
  if (walletAddress && !(await isBiometricEnabled(walletAddress))) {
    await setBiometricEnabled(walletAddress, true).catch(() => {});
  }
  return true;
}

/**
 * Whether the person at the device may open a saved account. Its lock holds on every way to it, also
 * from another account; "sign-in" when the device can't ask for a finger or a face any more.
 */
export async function askToOpen(account: LockHolder): Promise<'open' | 'refused' | 'sign-in'> {
  try {
    await authStore.waitForSessionSettled(); // a renewal that is just being stored would refuse the switch
    if (!(await isAppLocked(account))) return 'open';
    const result = await authenticateDetailed(t('biometric.unlockPrompt'));
    if (result.success) return 'open';
    return isUnrecoverableUnlockError(result.error) ? 'sign-in' : 'refused';
  } catch {
    return 'sign-in'; // a lock that can't be read may be on
  }
}
