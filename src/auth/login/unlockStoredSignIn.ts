import { t, type TextKey } from '@/i18n';
import { replaceRoute } from '@/platform/navigation';
import { authStore } from '@/session';
import { currentLockHolder, isAppLocked } from '@/session/appLock';
import { authenticate, isBiometricAvailable } from '@/session/biometricUnlock';

/** Lets in whoever the device recognises, also after a sign-out. Gives the text of what is missing. */
export async function unlockStoredSignIn(): Promise<TextKey | undefined> {
  try {
    const holder = await currentLockHolder();
    const isOffered =
      holder !== null && (await isBiometricAvailable()) && (await isAppLocked(holder));
    if (!isOffered) return 'auth.faceIdNeedsSession';
    if (!(await authenticate(t('biometric.unlockPrompt')))) return undefined;
    // What a killed sign-out left behind would keep the renewed session from counting as one.
    if (!(await authStore.getAccountOwner({ settled: true }))) await authStore.logout();
    const renewal = await authStore.renewSession();
    if (renewal === 'undecided') return 'common.pleaseTryLater';
    if (renewal === 'refused') return 'auth.faceIdNeedsSession';
    replaceRoute('/(tabs)');
    return undefined;
  } catch {
    return 'auth.faceIdNeedsSession';
  }
}
