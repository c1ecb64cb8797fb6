/*
 * Gives a signed-out person the ways in: sign in, unlock with a finger or a face, or create an
 * account. A press on the biometric button runs unlock, which either moves on to the tabs or
 * returns a text key that the screen keeps as its error and translates while rendering.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import { replaceRoute } from '@/platform/navigation';
import { authStore } from '@/session';
import { authenticate, isBiometricAvailable } from '@/session/biometricUnlock';
import { PrimaryButton, TextButton } from '@/ui/Button';

import { AppVersionLine } from './AppVersionLine';
import { BiometricButton } from './BiometricButton';
import { FormError } from '@/ui/form/FormError';
import { FormPage } from '@/ui/form/FormPage';
import { OrDivider } from './OrDivider';
import { TavrinLogo } from '@/ui/TavrinLogo';

/** Somebody whose sign-in is still stored gets in with a finger or a face. */
async function unlock(prompt: string): Promise<TextKey | undefined> {
  const [isLoggedIn, did, isAvailable] = await Promise.all([
    authStore.isLoggedIn(),
    authStore.getUserDid(),
    isBiometricAvailable(),
  ]);
  // One message covers all three lacks: no stored sign-in, no user DID, or no biometrics on the
  // device.
  if (!isLoggedIn || !did || !isAvailable) return 'auth.faceIdNeedsSession';
  // A prompt that doesn't succeed is no error: the person stays on this page and sees no message.
  if (await authenticate(prompt)) replaceRoute('/(tabs)');
  return undefined;
}

/** The first page that a signed-out person sees. */
export function InitScreen() {
  const { t } = useTranslation();
  const [error, setError] = useState<TextKey>();

  // An undefined result also goes to setError, which clears the message of an earlier try; a
  // rejected check shows the same text as a missing session.
  const handleFaceId = () =>
    unlock(t('biometric.unlockPrompt')).then(setError, () => setError('auth.faceIdNeedsSession'));

  return (
    <FormPage testID="consumer-init-screen">
      <View style={{ alignItems: 'center' }}>
        <TavrinLogo width={200} />
      </View>
      {/* Room for the longest text, so that the buttons hold still. */}
      <View style={{ minHeight: 60, justifyContent: 'flex-end' }}>
        {error && <FormError text={t(error)} />}
      </View>
      <PrimaryButton label={t('auth.signIn')} onPress={() => replaceRoute('/login')} />
      <BiometricButton onPress={handleFaceId} />
      <OrDivider />
      <TextButton label={t('auth.createAccount')} onPress={() => replaceRoute('/register')} />
      <AppVersionLine />
    </FormPage>
  );
}
