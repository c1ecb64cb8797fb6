import { useState } from 'react';
import { View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import { replaceRoute } from '@/platform/navigation';
import { authStore } from '@/session';
import { authenticate, isBiometricAvailable } from '@/session/biometricUnlock';
import { AppText } from '@/ui/AppText';
import { PrimaryButton, TextButton } from '@/ui/Button';
import { useTheme } from '@/ui/theme';

import { AppVersionLine } from './AppVersionLine';
import { BiometricButton } from './BiometricButton';
import { FormPage } from './FormPage';
import { OrDivider } from './OrDivider';
import { TavrinLogo } from './TavrinLogo';

/** Somebody whose sign-in is still stored gets in with a finger or a face. */
async function unlock(prompt: string): Promise<TextKey | undefined> {
  const [isLoggedIn, did, isAvailable] = await Promise.all([
    authStore.isLoggedIn(),
    authStore.getUserDid(),
    isBiometricAvailable(),
  ]);
  if (!isLoggedIn || !did || !isAvailable) return 'auth.faceIdNeedsSession';
  if (await authenticate(prompt)) replaceRoute('/(tabs)');
  return undefined;
}

/** The first page that a signed-out person sees. */
export function InitScreen() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const [error, setError] = useState<TextKey>();

  const handleFaceId = () =>
    unlock(t('biometric.unlockPrompt')).then(setError, () => setError('auth.faceIdNeedsSession'));

  return (
    <FormPage testID="consumer-init-screen">
      <View style={{ alignItems: 'center', paddingBottom: 32 }}>
        <TavrinLogo width={200} />
      </View>
      {error && (
        <AppText role="alert" style={{ color: colors.dangerText, textAlign: 'center' }}>
          {t(error)}
        </AppText>
      )}
      <PrimaryButton label={t('auth.signIn')} onPress={() => replaceRoute('/login')} />
      <BiometricButton onPress={handleFaceId} />
      <OrDivider />
      <TextButton label={t('auth.createAccount')} onPress={() => replaceRoute('/register')} />
      <AppVersionLine />
    </FormPage>
  );
}
