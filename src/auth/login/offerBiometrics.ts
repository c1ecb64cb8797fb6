import { t } from '@/i18n';
import { systemAlert } from '@/platform/systemAlert';
import {
  authenticate,
  hasPromptBeenShown,
  isBiometricAvailable,
  setBiometricEnabled,
  setPromptShown,
} from '@/session/biometricUnlock';

async function enable(identityKey: string) {
  if (await authenticate(t('biometric.enableTitle'))) await setBiometricEnabled(identityKey, true);
  await setPromptShown(identityKey);
}

/** Asks a person once whether to unlock the app with biometrics, then goes on in any case. */
export async function offerBiometrics(identityKey: string, goOn: () => void): Promise<void> {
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
      onPress: () => void enable(identityKey).then(goOn, goOn),
    },
  ]);
}
