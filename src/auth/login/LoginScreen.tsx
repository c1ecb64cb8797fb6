/*
 * Draws the sign-in page, either for a plain sign-in or for adding an account, as the route's
 * parameters decide. LoginScreen turns those parameters into a SignInMode, and SignInForm hands it
 * to useSignIn, which keeps the typed values, the error and the actions. The fields and the submit
 * and biometric buttons report to that hook. The claim link and the social buttons work beside it.
 */
import { useRef, useState } from 'react';
import { type TextInput, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { getCurrentServerEnv } from '@/environment';
import { useTranslation } from '@/i18n';
import { goBack, openRoute } from '@/platform/navigation';
import { TextButton } from '@/ui/Button';
import { themedStyles } from '@/ui/theme';

import { AppVersionLine } from '../AppVersionLine';
import { ArrowBackButton } from '@/ui/form/ArrowBackButton';
import { BiometricButton } from '../BiometricButton';
import { Checkbox } from '@/ui/form/Checkbox';
import { EmailField } from '@/ui/form/EmailField';
import { InlineButton } from '@/ui/form/InlineButton';
import { TermsLine } from '../legalPages';
import { PasswordField } from '@/ui/form/PasswordField';
import { SubmitButton } from '@/ui/form/SubmitButton';
import { useKeyboardReveal } from '@/ui/form/useKeyboardReveal';
import { FormError } from '@/ui/form/FormError';
import { FormPage } from '@/ui/form/FormPage';
import { OrDivider } from '../OrDivider';
import SocialLoginButtons from '../social/SocialLoginButtons';
import { TavrinLogo } from '@/ui/TavrinLogo';
import { useTextParameters } from '@/platform/useTextParameters';
import { PasteClaimLink } from './PasteClaimLink';
import { type SignInMode, useSignIn } from './useSignIn';

/** Signs in by e-mail: for the first time, again, or to one more account. */
export function LoginScreen() {
  const { mode, prefillEmail, accountId } = useTextParameters<'/login'>();
  const isAddingAccount = mode === 'addAccount';
  // The e-mail and account id count just for 'addAccount'. Otherwise `false` is spread, which adds
  // nothing, and the mode is { isAddingAccount: false }. Equal parameters give the same key below
  // and keep the form, while another account id mounts a fresh one.
  const signInMode: SignInMode = {
    isAddingAccount,
    ...(isAddingAccount && { prefillEmail, accountId }),
  };
  // The page can come to light again for another purpose. What was typed for the last one must go.
  return <SignInForm key={JSON.stringify(signInMode)} {...signInMode} />;
}

/**
 * The whole props object is the mode, since React keeps `key` out of it.
 */
function SignInForm(mode: SignInMode) {
  const { isAddingAccount, accountId } = mode;
  const { t } = useTranslation();
  const styles = useStyles();
  const { top } = useSafeAreaInsets();
  // Read once per mount, so the social buttons keep one environment for as long as this form
  // stands.
  const [environmentKey] = useState(getCurrentServerEnv);
  // These four belong together: the page takes `scrollRef` and `onScroll`, both fields report
  // their focus, and `actionRef` marks the view around the submit button. That view is not
  // collapsable, because React Native may otherwise drop a view that merely groups, and the ref
  // would have nothing native behind it.
  const { scrollRef, actionRef, onScroll, onFieldFocus } = useKeyboardReveal(top);
  const form = useSignIn(mode);
  // Joins the two fields: the e-mail field gets it as `next`, the password field as its own ref.
  const passwordField = useRef<TextInput>(null);

  // Adding an account shows the way back and leaves out the biometric button with its divider,
  // since unlocking renews the stored session instead of reaching one more account.
  return (
    <FormPage testID="consumer-login-screen" scrollRef={scrollRef} onScroll={onScroll} startsAtTop>
      {isAddingAccount && <ArrowBackButton onPress={goBack} />}
      <View style={styles.logo}>
        <TavrinLogo />
      </View>
      <EmailField
        testID="consumer-login-email"
        label={t('auth.email')}
        placeholder={t('auth.email')}
        value={form.email}
        isBusy={form.isBusy}
        next={passwordField}
        onChangeText={form.changeEmail}
        onFocus={onFieldFocus}
      />
      <PasswordField
        ref={passwordField}
        testID="consumer-login-password"
        label={t('auth.password')}
        placeholder={t('auth.password')}
        autoComplete="current-password"
        value={form.password}
        isSecret={form.isPasswordFilledIn}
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
      <View style={styles.error}>{form.error && <FormError text={form.error} />}</View>
      <View ref={actionRef} collapsable={false}>
        <SubmitButton
          label={t(form.isBusy ? 'auth.loggingIn' : 'auth.login')}
          isBusy={form.isBusy}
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
      <PasteClaimLink />
      <SocialLoginButtons environmentKey={environmentKey} expectedAccountId={accountId} />
      <TermsLine start="auth.termsAgree" />
      <AppVersionLine />
    </FormPage>
  );
}

/**
 * The empty error row adds 20 - 18 - 8 = -6 to the column's height. A text higher than 20 still
 * pushes the button down.
 */
const useStyles = themedStyles(() => ({
  logo: { alignItems: 'center', paddingBottom: 8 },
  // A line fits between its neighbours, so that the button stays under the finger.
  error: { minHeight: 20, marginTop: -18, marginBottom: -8, justifyContent: 'flex-end' },
  options: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: 12,
  },
}));
