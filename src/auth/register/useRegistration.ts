/*
 * Holds the state and actions of a two-step sign-up: the form is checked locally and a code
 * requested, then the code and password are sent to register the address, and a sign-in follows.
 * Two refs remember how far the server got, so a repeated press resumes instead of registering
 * twice. Requests go through one shared runner that clears the old feedback first, and their
 * failures end as feedback on the page rather than as rejections.
 */
import { passwordMeetsRules } from '@tavrin/shared-domain';
import { useRef, useState } from 'react';

import i18n, { type TextKey, useTranslation } from '@/i18n';
import { wordsOf } from '@/i18n/apiErrors';
import { usePublicAction } from '@/loading/usePublicAction';
import { useVisit } from '@/loading/useVisit';
import { goBackOr, replaceRoute } from '@/platform/navigation';
import { accepted } from '@/services/api/accepted';
import { isOutcomeUnknown } from '@/services/api/apiError';
import { register, sendCode, unifiedLogin } from '@/services/api/signIn';
import { setupPush } from '@/services/push';
import { authStore } from '@/session';

import { acceptsPassword } from '../acceptsPassword';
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
  const action = usePublicAction();
  const beginVisit = useVisit();
  const [feedback, setFeedback] = useState<Feedback>();
  const countdown = useResendCountdown();
  // An account exists from the server's yes on, whatever happens to the sign-in after it.
  const createdEmail = useRef<string>(undefined);
  // Set when the answer to a registration got lost. If a later request for the same address gets a
  // definite error, the password is tried before that error is shown.
  const unansweredEmail = useRef<string>(undefined);

  /** Whoever adds an account stays signed in with theirs, and can go back to it. */
  async function openLogin() {
    // A failed lookup counts as signed out, so the login page still opens, just without the
    // add-account mode and the prefilled address.
    const isAddingAccount = await authStore.isLoggedIn().catch(() => false);
    const mode = { mode: 'addAccount', prefillEmail: normalizeEmail(draft.email) };
    replaceRoute('/login', isAddingAccount ? mode : undefined);
  }
  const goToLogin = { label: t('auth.goToLogin'), run: openLogin };
  const fail = (message: string) =>
    setFeedback({ tone: 'error', title: t('auth.register'), message });

  // An error without words of its own gets the fallback text. A taken address gets its own card
  // with a way to the login page.
  function showFailure(error: unknown, fallback: TextKey) {
    const message = wordsOf(error) || t(fallback);
    if (message !== 'EMAIL_ALREADY_REGISTERED') return fail(message);
    setFeedback({
      tone: 'error',
      title: t('auth.emailAlreadyRegisteredTitle'),
      message: t('auth.emailAlreadyRegistered'),
      action: goToLogin,
    });
  }

  // Its tone is info, not error: the account exists, and what remains is to sign in by hand.
  const showAccountCreated = () =>
    setFeedback({
      tone: 'info',
      title: t('auth.accountCreatedTitle'),
      message: t('auth.accountCreatedLoginHint'),
      action: goToLogin,
    });

  const run = (request: () => Promise<void>) => {
    setFeedback(undefined);
    void action.run(request);
  };

  async function signIn() {
    // Taken before the first await, so that leaving the page during the request can be noticed
    // afterwards.
    const isActive = beginVisit();
    const session = await accepted(unifiedLogin(draft.email, draft.password));
    // The new account can wait; whoever went back to another one must not be carried off.
    if (!isActive() && (await authStore.isLoggedIn())) return;
    // A missing session ends here as well as a role other than user; neither is stored.
    if (session?.role !== 'user') return showAccountCreated();
    await authStore.loginWithContexts(session);
    void setupPush(i18n.language || 'en', { isSigningIn: true });
    replaceRoute('/(tabs)');
  }

  /** From here on only the sign-in is repeated. */
  async function enter(email: string) {
    // Must be set before the sign-in: if that fails, the next press finds the address here and
    // skips the registration.
    createdEmail.current = email;
    await signIn().catch(showAccountCreated);
  }

  /** The address may be taken by the account of a request whose answer got lost. */
  async function enterOrShow(error: unknown, email: string, fallback: TextKey) {
    try {
      const mayExist = unansweredEmail.current === email && !isOutcomeUnknown(error);
      if (mayExist && (await acceptsPassword(email, draft.password))) return await enter(email);
      showFailure(error, fallback);
    } catch (silence) {
      // The password check itself failed, so its error is shown in place of the first one.
      showFailure(silence, fallback);
    }
  }

  /** What was said about the code has no place there. */
  function returnToForm() {
    setFeedback(undefined);
    setStep('create');
  }

  const requestCode = () =>
    run(async () => {
      const email = normalizeEmail(draft.email);
      try {
        await accepted(sendCode(email, 'REGISTER'));
        // Starts after the server accepted the request, so a failed resend can be repeated at
        // once.
        countdown.start();
        setStep('verify');
        setFeedback({
          tone: 'success',
          title: t('auth.codeSentTitle'),
          message: t('auth.codeSent'),
        });
      } catch (error) {
        await enterOrShow(error, email, 'auth.codeSendFailedHint');
      }
    });

  const createAccount = () =>
    run(async () => {
      const email = normalizeEmail(draft.email);
      if (createdEmail.current === email) return enter(email);
      try {
        await accepted(register(email, code.trim(), draft.password));
      } catch (error) {
        // Remembered before enterOrShow runs, but not acted on in this round: an unknown outcome
        // shows its failure, and the next definite error triggers the password check.
        if (isOutcomeUnknown(error)) unansweredEmail.current = email;
        return enterOrShow(error, email, 'auth.registerFailedHint');
      }
      await enter(email);
    });

  return {
    step,
    draft,
    code,
    isBusy: action.isBusy,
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
      // The draft is judged as if already tried, because hasTried still holds its old value in
      // this render.
      if (canRegister(draft)) requestCode();
    },
    resend() {
      if (countdown.seconds === 0) requestCode();
    },
    finish() {
      // The checks run from missing to mismatched to weak, and the first that fails is the one
      // reported.
      if (!code.trim() || !draft.password || !draft.confirmation) fail(t('auth.fillAllFields'));
      else if (draft.password !== draft.confirmation) fail(t('auth.passwordMismatch'));
      else if (!passwordMeetsRules(draft.password)) fail(t('auth.passwordRulesNotMet'));
      else createAccount();
    },
    back() {
      if (step === 'create') return goBackOr('/init');
      returnToForm();
      // Going back also hides the errors for untried fields; changeEmailAddress leaves them on.
      // Both keep the draft and the code.
      setTried(false);
    },
    changeEmailAddress: returnToForm,
  };
}

export type Registration = ReturnType<typeof useRegistration>;
