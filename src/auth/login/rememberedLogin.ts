import { authStore } from '@/session';
import { isBiometricEnabled } from '@/session/biometricUnlock';
import { currentIdentityKey } from '@/session/currentIdentityKey';

import { normalizeEmail } from '@/services/api/normalizeEmail';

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
  // Whoever locked the app behind biometrics must not be let in by a filled-in password.
  const identityKey = await currentIdentityKey();
  const isLocked = identityKey !== undefined && (await isBiometricEnabled(identityKey));
  return { isOn, email: login.email, password: isLocked ? '' : login.password };
}

/** Keeps this sign-in for the next time, or forgets any that was kept. */
export async function rememberLogin(login: { email: string; password: string } | null) {
  await authStore.setRememberLoginEnabled(login !== null);
  if (login) await authStore.setRememberedLogin(login);
  else await authStore.clearRememberedLogin();
}
