import { authStore } from '@/session';
import { currentLockHolder, isAppLocked } from '@/session/appLock';

import { normalizeEmail } from '@/services/api/normalizeEmail';

/** Whoever locked the app behind biometrics must not be let in by a filled-in password. */
async function isLocked(email: string) {
  const [current, saved] = await Promise.all([currentLockHolder(), authStore.getSavedAccounts()]);
  // The last account may have no e-mail; the password is then one of another account.
  const holders = saved.filter((one) => normalizeEmail(one.email ?? '') === normalizeEmail(email));
  const locks = await Promise.all([current ?? {}, { email }, ...holders].map(isAppLocked));
  return locks.includes(true);
}

/** What the form may fill in from the last sign-in on this device. */
export async function readRememberedLogin() {
  const [isOn, user] = await Promise.all([
    authStore.isRememberLoginEnabled(),
    authStore.getAuthUser(),
  ]);
  const login = isOn ? await authStore.getRememberedLogin() : null;
  const fits =
    login && (!user?.email || normalizeEmail(login.email) === normalizeEmail(user.email));
  if (!fits) return { isOn, email: user?.email ?? '', password: '' };
  return {
    isOn,
    email: login.email,
    password: (await isLocked(login.email)) ? '' : login.password,
  };
}

/** Keeps this sign-in for the next time, or forgets any that was kept. */
export async function rememberLogin(login: { email: string; password: string } | null) {
  await authStore.setRememberLoginEnabled(login !== null);
  if (login) await authStore.setRememberedLogin(login);
  else await authStore.clearRememberedLogin();
}
