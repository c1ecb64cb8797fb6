/*
 * Drives a password reset through three steps: request a code, check it, then set the password. A
 * step number and one draft are shared by all of them, and the step moves forward when the server
 * accepts a request. Requests run through one helper that clears the feedback, then calls either
 * the success handler or the error display. A reset whose answer got lost is remembered, so that a
 * repeated try can still be recognised as done.
 */
import { passwordMeetsRules } from '@tavrin/shared-domain';
import { useRef, useState } from 'react';

import { type TextKey, useTranslation } from '@/i18n';
import { wordsOf } from '@/i18n/apiErrors';
import { usePublicAction } from '@/loading/usePublicAction';
import { goBack, goBackOr } from '@/platform/navigation';
import { accepted } from '@/services/api/accepted';
import { isOutcomeUnknown } from '@/services/api/apiError';
import { normalizeEmail } from '@/services/api/normalizeEmail';
import { resetPasswordUnified, sendResetCodeUnified, verifyResetCode } from '@/services/api/signIn';
import { forgetRememberedLogin } from '@/session/forgetRememberedLogin';

import { acceptsPassword } from '../acceptsPassword';
import { lastReset } from '../lastReset';
import type { Feedback } from '@/ui/form/FeedbackCard';
import { useResendCountdown } from '@/ui/form/useResendCountdown';

/**
 * The position in this list is the step number that the hook, the strip and the page use.
 * Reordering it means changing the setStep calls and the page's list of forms as well.
 */
export const RESET_STEPS = ['auth.email', 'auth.verificationCode', 'auth.newPassword'] as const;

type Draft = { email: string; code: string; password: string; confirmation: string };

/** Sets a new password with a code that came by e-mail. Signs nobody in. */
export function usePasswordReset() {
  const { t } = useTranslation();
  const [step, setStep] = useState(0);
  const [draft, setDraft] = useState<Draft>({
    email: '',
    code: '',
    password: '',
    confirmation: '',
  });
  const action = usePublicAction();
  const [feedback, setFeedback] = useState<Feedback>();
  const countdown = useResendCountdown();
  // A ref, because the running request reads and writes it and nothing on the page has to be
  // redrawn for it.
  const unansweredPassword = useRef<string>(undefined);

  const fail = (message: string) =>
    setFeedback({ tone: 'error', title: t('auth.resetPassword'), message });

  // The success handler runs after the old feedback was cleared, so the message it sets stays
  // visible.
  function run(request: () => Promise<unknown>, fallback: TextKey, onSuccess: () => void) {
    setFeedback(undefined);
    void action.run(request, onSuccess, (error) => fail(wordsOf(error) || t(fallback)));
  }

  const requestCode = () =>
    run(
      () => accepted(sendResetCodeUnified(draft.email)),
      'auth.codeSendFailedHint',
      () => {
        countdown.start();
        // A resend comes through here as well; the step is then 1 already and stays so.
        setStep(1);
        setFeedback({
          tone: 'success',
          title: t('auth.codeSentTitle'),
          message: t('auth.codeSentMaybe'),
        });
      },
    );

  async function setPassword({ email, code, password }: Draft) {
    try {
      await accepted(resetPasswordUnified(email, code, password));
    } catch (error) {
      // After a lost answer the password may hold already, and the code is used up.
      const isRepeated = unansweredPassword.current === password && !isOutcomeUnknown(error);
      // Example: the answer to the first try is lost, so its password is noted and the error
      // shown. The second try with the same password is refused for the used code; if the password
      // is now accepted, the refusal is swallowed and the reset counts as successful.
      if (isOutcomeUnknown(error)) unansweredPassword.current = password;
      if (!isRepeated || !(await acceptsPassword(email, password))) throw error;
    }
    // Reached after a plain success and after a recognised repeat, so both leave the same traces
    // for the login.
    lastReset.set({ email: normalizeEmail(email) });
    await forgetRememberedLogin(email);
  }

  const resetPassword = () =>
    run(
      () => setPassword(draft),
      'auth.resetFailedHint',
      () =>
        setFeedback({
          tone: 'success',
          title: t('auth.resetSuccessTitle'),
          message: t('auth.resetSuccess'),
          action: { label: t('auth.backToLogin'), run: () => goBackOr('/login') },
        }),
    );

  return {
    step,
    draft,
    isBusy: action.isBusy,
    feedback,
    resendSeconds: countdown.seconds,
    change(changes: Partial<Draft>) {
      setFeedback(undefined);
      // Merges into the latest draft, so two changes before the next render don't overwrite each
      // other.
      setDraft((current) => ({ ...current, ...changes }));
    },
    sendCode() {
      if (draft.email.trim() === '') fail(t('auth.fillAllFields'));
      else requestCode();
    },
    resend() {
      if (countdown.seconds === 0) requestCode();
    },
    checkCode() {
      // The keyboard can submit a code that is too short; it is ignored without a message.
      if (draft.code.trim().length < 6) return;
      run(
        () => accepted(verifyResetCode(draft.email, draft.code.trim())),
        'auth.codeInvalid',
        () => setStep(2),
      );
    },
    finish() {
      const { code, password, confirmation } = draft;
      // Mismatch is tested after the empty fields, so a missing confirmation is reported as
      // missing and not as different.
      if (!code.trim() || !password || !confirmation) fail(t('auth.fillAllFields'));
      else if (password !== confirmation) fail(t('auth.passwordMismatch'));
      else if (!passwordMeetsRules(password)) fail(t('auth.passwordRulesNotMet'));
      else resetPassword();
    },
    // Leaves the page from the first step, otherwise goes back one step with the draft kept.
    back: () => (step === 0 ? goBack() : setStep(step - 1)),
  };
}

export type PasswordReset = ReturnType<typeof usePasswordReset>;
