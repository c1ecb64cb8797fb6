/*
 * Finishes a provider's sign-in from the route parameters, by itself when the page is first shown.
 * If the server can't decide on an account, its error switches on further choices: create a new
 * account, or link an existing one by e-mail and password. Those choices call the same finish
 * function with an extra argument. Success replaces this page with the tabs; any failure becomes a
 * status text.
 */
import { useEffect, useRef, useState } from 'react';
import { type TextInput, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { type TextKey, useTranslation } from '@/i18n';
import { wordsOf } from '@/i18n/apiErrors';
import { usePublicAction } from '@/loading/usePublicAction';
import { browserSession } from '@/platform/browserSession';
import { goBackOr, replaceRoute } from '@/platform/navigation';
import type { RouteParameters } from '@/platform/routes';
import { hasServerStumbled } from '@/services/api/apiError';
import { AppText } from '@/ui/AppText';
import { PrimaryButton, SecondaryButton, TextButton } from '@/ui/Button';
import { useTheme } from '@/ui/theme';

import { EmailField } from '@/ui/form/EmailField';
import { PasswordField } from '@/ui/form/PasswordField';
import { useKeyboardReveal } from '@/ui/form/useKeyboardReveal';
import { FormPage } from '@/ui/form/FormPage';
import { useTextParameters } from '@/platform/useTextParameters';
import { Spinner } from '@/ui/Spinner';
import { type AccountLink, finishSocial } from '.';

/**
 * Both fields are absent on the automatic first try; each of the two choices on the page fills in
 * one.
 */
type Choice = { link?: AccountLink; createAccount?: boolean };

function useSocialFinish({ state, socialTicket, socialError }: RouteParameters<'/social-login'>) {
  const { isBusy, run } = usePublicAction();
  const hasStarted = useRef(false);
  // A ref rather than state, so a request already under way sees the cancellation through its
  // isActive callback.
  const isCancelled = useRef(false);
  // Waiting lasts until the first failure sets another status. Later tries don't bring it back, so
  // the spinner belongs to the first try and the buttons show their own loading.
  const [status, setStatus] = useState<TextKey>('socialLogin.waiting');
  const [offers, setOffers] = useState({ create: false, link: false });

  // A failure that is neither of the two requests for a choice changes the text alone. Offers
  // already shown stay, so a wrong password, for example, can be corrected and sent again.
  function showFailure(error: unknown) {
    const message = wordsOf(error);
    if (message.includes('SOCIAL_CHOOSE_ACCOUNT')) {
      setOffers({ create: true, link: true });
      setStatus('socialLogin.choose');
    } else if (message.includes('SOCIAL_LINK_REQUIRED')) {
      // Keeps an earlier offer to create an account. After a choose error both remain; as the
      // first answer this shows linking alone.
      setOffers((shown) => ({ ...shown, link: true }));
      setStatus('socialLogin.linkRequired');
    } else {
      setStatus(hasServerStumbled(error) ? 'common.pleaseTryLater' : 'socialLogin.failed');
    }
  }

  const finish = (choice: Choice = {}) =>
    run(
      async (isPageOpen) => {
        // Thrown inside the runner, so missing parameters or an error from the provider take the
        // same path to showFailure as a refused request.
        if (!state || !socialTicket || socialError) throw new Error('SOCIAL_EXPIRED');
        // Asked anew at each call: it turns false when the page closes or Cancel is pressed,
        // whichever comes first.
        const isActive = () => isPageOpen() && !isCancelled.current;
        await finishSocial(state, socialTicket, { ...choice, isActive });
      },
      () => replaceRoute('/(tabs)'),
      showFailure,
    );

  useEffect(() => {
    // React's strict mode runs effects twice in development. The ref survives that, so the ticket
    // isn't sent a second time.
    if (hasStarted.current) return;
    hasStarted.current = true;
    browserSession.close();
    void finish();
    // The ticket works once: only the first showing of this page finishes it by itself.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, []);

  return {
    status,
    offers,
    isBusy,
    finish,
    cancel() {
      // Set before navigating, so that finishSocial learns of it even while the page is still
      // closing.
      isCancelled.current = true;
      goBackOr('/login');
    },
  };
}

/** Ends a provider's sign-in, and asks whose account it shall open when the server can't tell. */
export function SocialLoginScreen() {
  const { t } = useTranslation();
  const { colors, spacing } = useTheme();
  const { top } = useSafeAreaInsets();
  // The fields report their focus and the page its scrolling to this helper, while actionRef marks
  // the link button. That wrapper sets collapsable to false because Android may otherwise flatten
  // a plain View away and leave nothing to measure.
  const { scrollRef, actionRef, onScroll, onFieldFocus } = useKeyboardReveal(top);
  const { status, offers, isBusy, finish, cancel } =
    useSocialFinish(useTextParameters<'/social-login'>());
  const [email, setEmail] = useState('');
  const [password, setPassword] = useState('');
  const passwordField = useRef<TextInput>(null);
  // Shared by the link button and the password field's submit key. It reads the current fields,
  // and the same state and ticket go along with them.
  const link = () => finish({ link: { email, password } });

  return (
    <FormPage testID="social-login-screen" scrollRef={scrollRef} onScroll={onScroll}>
      <AppText
        role="status"
        aria-live="polite"
        preset="headline"
        style={{ textAlign: 'center', paddingTop: spacing._6xl }}
      >
        {t(status)}
      </AppText>
      {status === 'socialLogin.waiting' && <Spinner aria-hidden color={colors.accent} />}
      {offers.create && (
        <PrimaryButton
          label={t('socialLogin.create')}
          loading={isBusy}
          onPress={() => finish({ createAccount: true })}
        />
      )}
      {offers.link && (
        <>
          <EmailField
            showsLabel
            label={t('auth.email')}
            placeholder={t('auth.email')}
            value={email}
            isBusy={isBusy}
            next={passwordField}
            onChangeText={setEmail}
            onFocus={onFieldFocus}
          />
          <PasswordField
            ref={passwordField}
            showsLabel
            label={t('auth.password')}
            placeholder={t('auth.password')}
            value={password}
            isBusy={isBusy}
            onChangeText={setPassword}
            onFocus={onFieldFocus}
            onSubmitEditing={link}
          />
          <View ref={actionRef} collapsable={false}>
            <SecondaryButton label={t('socialLogin.link')} loading={isBusy} onPress={link} />
          </View>
        </>
      )}
      <TextButton label={t('common.cancel')} onPress={cancel} />
    </FormPage>
  );
}
