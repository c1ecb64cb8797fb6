/*
 * Offers to lock the app with biometrics and then calls `goOn`. A mark kept under the identity key
 * stops the question from coming back. It is set when biometrics are unavailable, when the offer
 * is declined and after an attempt to enable.
 */
import { t } from '@/i18n';
import { systemAlert } from '@/platform/systemAlert';
import type { AuthUser } from '@/services/api/types';
import { setAppLock } from '@/session/appLock';
import {
  authenticate,
  hasPromptBeenShown,
  isBiometricAvailable,
  setPromptShown,
} from '@/session/biometricUnlock';

/**
 * The mark is set even if the person was not recognised; the lock is not.
 */
async function enable(account: AuthUser, identityKey: string) {
  if (await authenticate(t('biometric.enableTitle'))) await setAppLock(account, true);
  await setPromptShown(identityKey);
}

/** Asks a person once whether to unlock the app with biometrics, then goes on in any case. */
export async function offerBiometrics(
  account: AuthUser,
  identityKey: string,
  goOn: () => void,
): Promise<void> {
  try {
    if (await hasPromptBeenShown(identityKey)) return goOn();
    if (!(await isBiometricAvailable())) {
      await setPromptShown(identityKey);
      return goOn();
    }
  } catch {
    return goOn(); // the offer can wait, the person can't
  }
  systemAlert(t('biometric.enableTitle'), t('biometric.enableMessage'), [
    {
      text: t('biometric.notNow'),
      style: 'cancel',
      onPress() {
        setPromptShown(identityKey).catch(() => {});
        goOn();
      },
    },
    {
      text: t('biometric.enable'),
      // `goOn` handles success and failure alike, so a failed attempt holds nobody up.
      onPress: () => void enable(account, identityKey).then(goOn, goOn),
    },
  ]);
}
