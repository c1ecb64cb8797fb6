import { passwordMeetsRules } from '@tavrin/shared-domain';
import { useRef, useState } from 'react';

import i18n, { type TextKey, useTranslation } from '@/i18n';
import { messageOf } from '@/i18n/apiErrors';
import { replaceRoute } from '@/platform/navigation';
import { accepted } from '@/services/api/accepted';
import { register, sendCode, unifiedLogin } from '@/services/api/auth';
import { setupPush } from '@/services/push';
import { authStore } from '@/session';

import type { Feedback } from '@/ui/form/FeedbackCard';
import { useResendCountdown } from '@/ui/form/useResendCountdown';
import { normalizeEmail } from '@/services/api/normalizeEmail';
import { canRegister, type RegistrationDraft, registrationErrors } from './registrationRules';

/** Creates an account in two steps, then signs it in. */
export function useRegistration() {
  const { t } = useTranslation();
  const [step, setStep] = useState<'create' | 'verify'>('create');
  const [draft, setDraft] = useState<RegistrationDraft>({
    email: '',
    password: '',
    confirmation: '',
  });
  const [code, setCode] = useState('');
  const [hasTried, setTried] = useState(false);
  const [isBusy, setBusy] = useState(false);
  const [feedback, setFeedback] = useState<Feedback>();
  const countdown = useResendCountdown();
  // An account exists from the server's yes on, whatever happens to the sign-in after it.
  const createdEmail = useRef<string>(undefined);
  const isInFlight = useRef(false);

  const goToLogin = { label: t('auth.goToLogin'), run: () => replaceRoute('/login') };
  const fail = (message: string) =>
    setFeedback({ tone: 'error', title: t('auth.register'), message });

  function showFailure(error: unknown, fallback: TextKey) {
    const message = messageOf(error) || t(fallback);
    if (message !== 'EMAIL_ALREADY_REGISTERED') return fail(message);
    setFeedback({
      tone: 'error',
      title: t('auth.emailAlreadyRegisteredTitle'),
      message: t('auth.emailAlreadyRegistered'),
      action: goToLogin,
    });
  }

  const showAccountCreated = () =>
    setFeedback({
      tone: 'info',
      title: t('auth.accountCreatedTitle'),
      message: t('auth.accountCreatedLoginHint'),
      action: goToLogin,
    });

  async function run(request: () => Promise<void>) {
    if (isInFlight.current) return;
    isInFlight.current = true;
    setFeedback(undefined);
    setBusy(true);
    await request();
    isInFlight.current = false;
    setBusy(false);
  }

  const requestCode = () =>
    run(async () => {
      try {
        await accepted(sendCode(draft.email, 'REGISTER'));
        countdown.start();
        setStep('verify');
        setFeedback({
          tone: 'success',
          title: t('auth.codeSentTitle'),
          message: t('auth.codeSent'),
        });
      } catch (error) {
        showFailure(error, 'auth.codeSendFailedHint');
      }
    });

  async function signIn() {
    const session = await accepted(unifiedLogin(draft.email, draft.password));
    if (session?.role !== 'user') return showAccountCreated();
    await authStore.loginWithContexts(session);
    void setupPush(i18n.language || 'en', { isSigningIn: true });
    replaceRoute('/(tabs)');
  }

  const createAccount = () =>
    run(async () => {
      const email = normalizeEmail(draft.email);
      try {
        if (createdEmail.current !== email) {
          await accepted(register(email, code.trim(), draft.password));
          createdEmail.current = email;
        }
        await signIn();
      } catch (error) {
        if (createdEmail.current === email) showAccountCreated();
        else showFailure(error, 'auth.registerFailedHint');
      }
    });

  return {
    step,
    draft,
    code,
    isBusy,
    feedback,
    resendSeconds: countdown.seconds,
    errors: registrationErrors(draft, hasTried),
    change(changes: Partial<RegistrationDraft>) {
      setFeedback(undefined);
      setDraft((current) => ({ ...current, ...changes }));
    },
    changeCode(next: string) {
      setFeedback(undefined);
      setCode(next);
    },
    continueToCode() {
      setTried(true);
      if (canRegister(draft)) void requestCode();
    },
    resend() {
      if (countdown.seconds === 0) void requestCode();
    },
    finish() {
      if (!code.trim() || !draft.password || !draft.confirmation) fail(t('auth.fillAllFields'));
      else if (draft.password !== draft.confirmation) fail(t('auth.passwordMismatch'));
      else if (!passwordMeetsRules(draft.password)) fail(t('auth.passwordRulesNotMet'));
      else void createAccount();
    },
    back() {
      if (step === 'create') return replaceRoute('/init');
      setStep('create');
      setTried(false);
    },
    changeEmailAddress: () => setStep('create'),
  };
}

export type Registration = ReturnType<typeof useRegistration>;
