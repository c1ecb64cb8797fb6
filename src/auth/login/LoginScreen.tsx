import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { getCurrentServerEnv } from '@/environment';
import { useTranslation } from '@/i18n';
import { goBack, openRoute } from '@/platform/navigation';
import { AppText } from '@/ui/AppText';
import { PrimaryButton, TextButton } from '@/ui/Button';
import { BackButton } from '@/ui/NavBar';
import { themedStyles } from '@/ui/theme';

import { AppVersionLine } from '../AppVersionLine';
import { BiometricButton } from '../BiometricButton';
import { Checkbox } from '../form/Checkbox';
import { EmailField } from '../form/EmailField';
import { InlineButton } from '../form/InlineButton';
import { TermsLine } from '../form/legalPages';
import { PasswordField } from '../form/PasswordField';
import { useKeyboardReveal } from '../form/useKeyboardReveal';
import { FormPage } from '../FormPage';
import { OrDivider } from '../OrDivider';
import SocialLoginButtons from '../social/SocialLoginButtons';
import { TavrinLogo } from '../TavrinLogo';
import { useSignIn } from './useSignIn';

type Parameters = { mode?: string; prefillEmail?: string; accountId?: string };

/** Signs in by e-mail: for the first time, again, or to one more account. */
export function LoginScreen() {
  const { mode, prefillEmail, accountId } = useLocalSearchParams<Parameters>();
  const isAddingAccount = mode === 'addAccount';
  const { t } = useTranslation();
  const styles = useStyles();
  const { top } = useSafeAreaInsets();
  const [environmentKey] = useState(getCurrentServerEnv);
  const { scrollRef, actionRef, onScroll, onFieldFocus } = useKeyboardReveal(top);
  const form = useSignIn({ isAddingAccount, prefillEmail, accountId });

  return (
    <FormPage testID="consumer-login-screen" scrollRef={scrollRef} onScroll={onScroll}>
      {isAddingAccount && (
        <View style={styles.back}>
          <BackButton onPress={goBack} />
        </View>
      )}
      <View style={styles.logo}>
        <TavrinLogo />
      </View>
      <EmailField
        testID="consumer-login-email"
        label={t('auth.email')}
        placeholder={t('auth.email')}
        value={form.email}
        isBusy={form.isBusy}
        onChangeText={form.changeEmail}
        onFocus={onFieldFocus}
      />
      <PasswordField
        testID="consumer-login-password"
        label={t('auth.password')}
        placeholder={t('auth.password')}
        autoComplete="current-password"
        value={form.password}
        isBusy={form.isBusy}
        onChangeText={form.changePassword}
        onFocus={onFieldFocus}
        onSubmitEditing={form.submit}
      />
      <View style={styles.options}>
        <Checkbox
          label={t('auth.rememberMe')}
          isChecked={form.isRemembered}
          onChange={form.setRemembered}
        />
        <InlineButton
          role="link"
          label={t('auth.forgotPassword')}
          onPress={() => openRoute('/forgot-password')}
        />
      </View>
      {form.error && (
        <AppText role="alert" style={styles.error}>
          {form.error}
        </AppText>
      )}
      <View ref={actionRef} collapsable={false}>
        <PrimaryButton
          label={t(form.isBusy ? 'auth.loggingIn' : 'auth.login')}
          loading={form.isBusy}
          disabled={!form.canSubmit}
          onPress={form.submit}
        />
      </View>
      {!isAddingAccount && (
        <>
          <BiometricButton onPress={form.unlock} />
          <OrDivider />
        </>
      )}
      <TextButton label={t('auth.createAccount')} onPress={() => openRoute('/register')} />
      <SocialLoginButtons
        environmentKey={environmentKey}
        expectedAccountId={isAddingAccount ? accountId : undefined}
      />
      <TermsLine start="auth.termsAgree" />
      <AppVersionLine />
    </FormPage>
  );
}

const useStyles = themedStyles(({ colors }) => ({
  back: { alignSelf: 'flex-start' },
  logo: { alignItems: 'center', paddingBottom: 8 },
  options: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: 12,
  },
  error: { color: colors.dangerText, textAlign: 'center' },
}));
