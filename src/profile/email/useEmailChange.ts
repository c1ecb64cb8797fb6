/*
 * Leads through an email change: a code to the current address, the new address, a code to that
 * one, and the confirmation. Every request goes through `send`, which clears the old message, runs
 * the request and moves on only when it succeeds. What later steps need, the old code, the new
 * address and the change token, is kept in state between them. On success the stored user gets the
 * new address and the remembered login of the old one is forgotten.
 */
import { useState } from 'react';
import { Keyboard } from 'react-native';

import { useTranslation } from '@/i18n';
import { getLocalizedApiErrorMessage, wordsOf } from '@/i18n/apiErrors';
import { useAction } from '@/loading/useAction';
import { goBack } from '@/platform/navigation';
import { accepted } from '@/services/api/accepted';
import { getConsumerProfile } from '@/services/api/profile';
import {
  confirmChangeEmail,
  requestChangeEmailNewCode,
  requestChangeEmailOldCode,
  resendChangeEmailNewCode,
  verifyChangeEmailOldCode,
} from '@/services/api/credentials';
import { isValidEmail } from '@/services/api/isValidEmail';
import type { AccountOwner } from '@/session';
import { forgetRememberedLogin } from '@/session/forgetRememberedLogin';
import type { Feedback } from '@/ui/form/FeedbackCard';

import { beginUserUpdate } from '../account/beginUserUpdate';
import { useStoredUser } from '../account/useStoredUser';
import { needed } from '../needed';

/**
 * The order matters: `back` finds the former step by its place in this list.
 */
const STEPS = ['sendOldCode', 'verifyOldCode', 'newEmail', 'confirm', 'done'] as const;
type EmailStep = (typeof STEPS)[number];

const CODE_LENGTH = 6;
/**
 * Counts characters after trimming and doesn't ask for digits: ' 123456 ' is whole, '12345' isn't.
 */
export const isWholeCode = (code: string) => code.trim().length === CODE_LENGTH;

/**
 * Gives the confirmed address, or throws. After a failure it asks for the profile: if that already
 * has the new address, the change counts as done.
 */
async function confirmAtServer(
  { token, code, newEmail }: { token: string; code: string; newEmail: string },
  owner: AccountOwner,
) {
  try {
    const data = await accepted(confirmChangeEmail(token, code, owner));
    return needed(data?.email);
  } catch (error) {
    // The answer may have been lost after the change, and the token then serves no second time.
    const profile = await accepted(getConsumerProfile(owner)).catch(() => undefined);
    // Case is ignored, as the server may write the address differently. If the profile couldn't be
    // fetched either, nothing matches and the first error is the one reported.
    if (profile?.email?.toLowerCase() === newEmail.toLowerCase()) return profile.email;
    throw error;
  }
}

export function useEmailChange() {
  const { t } = useTranslation();
  const { email: currentEmail } = useStoredUser();
  const request = useAction();
  const [step, setStep] = useState<EmailStep>('sendOldCode');
  const [feedback, setFeedback] = useState<Feedback>();
  const [oldCode, setOldCode] = useState('');
  const [newEmail, setNewEmail] = useState('');
  const [changeToken, setChangeToken] = useState('');

  const fail = (message: string) => setFeedback({ tone: 'error', message });
  const succeed = (message: string) => setFeedback({ tone: 'success', message });
  const sentTo = (email = '') => succeed(t('profile.changeEmailCodeSentTo', { email }));

  // On failure the step stays as it is and only the message changes, so the same input can be sent
  // again.
  function send<T>(ask: (owner: AccountOwner) => Promise<T>, onDone: (answer: T) => void) {
    setFeedback(undefined);
    void request.run(
      ({ owner }) => ask(owner),
      onDone,
      (error) =>
        fail(getLocalizedApiErrorMessage(t, wordsOf(error), 'profile.changeEmailFailedHint')),
    );
  }
  // Serves the first code and every resend; `onSent` is the difference. The first time it opens
  // the next step, later it restarts the countdown.
  const sendOldCode = (onSent: () => void) =>
    send(
      (owner) => accepted(requestChangeEmailOldCode(owner)),
      () => {
        sentTo(currentEmail);
        onSent();
      },
    );

  return {
    step,
    currentEmail,
    newEmail,
    feedback,
    isBusy: request.isBusy,

    sendFirstCode: () => sendOldCode(() => setStep('verifyOldCode')),
    resendOldCode: sendOldCode,

    verifyOldCode(typed: string) {
      if (!isWholeCode(typed)) return fail(t('auth.fillAllFields'));
      Keyboard.dismiss();
      const code = typed.trim();
      send(
        (owner) => accepted(verifyChangeEmailOldCode(code, owner)),
        () => {
          // Kept because the request for the new address sends this code once more.
          setOldCode(code);
          setStep('newEmail');
        },
      );
    },

    submitNewEmail(typed: string) {
      const email = typed.trim();
      if (email === '') return fail(t('auth.fillAllFields'));
      Keyboard.dismiss();
      // Checked before the request, so a malformed address costs neither a request nor the step.
      if (!isValidEmail(email)) return fail(t('profile.newEmailInvalidFormat'));
      send(
        async (owner) => {
          const data = await accepted(requestChangeEmailNewCode(oldCode, email, owner));
          return needed(data?.changeEmailToken);
        },
        (token) => {
          // Address and token are stored together, since the confirmation uses both. Coming back
          // and entering another address replaces the pair.
          setNewEmail(email);
          setChangeToken(token);
          sentTo(email);
          setStep('confirm');
        },
      );
    },

    resendNewCode: (onSent: () => void) =>
      send(
        async (owner) => {
          const data = await accepted(resendChangeEmailNewCode(changeToken, owner));
          return needed(data?.changeEmailToken);
        },
        (token) => {
          setChangeToken(token); // the former one is worth nothing now
          sentTo(newEmail);
          onSent();
        },
      ),

    // The stored user and the remembered login are touched only after `confirmAtServer` has given
    // an address. A refused code leaves both alone.
    confirm(typed: string) {
      if (!isWholeCode(typed)) return fail(t('auth.fillAllFields'));
      Keyboard.dismiss();
      send(
        async (owner) => {
          const updateUser = beginUserUpdate();
          const code = typed.trim();
          const email = await confirmAtServer({ token: changeToken, code, newEmail }, owner);
          await forgetRememberedLogin(currentEmail);
          await updateUser({ email }); // or the next sign-in offers the old address
          return email;
        },
        (email) => {
          succeed(t('profile.changeEmailSuccessHint', { email }));
          setStep('done');
        },
      );
    },

    /** One step down; the last one leads nowhere but to the sign-in. */
    back() {
      if (step === 'done') return;
      Keyboard.dismiss();
      setFeedback(undefined);
      // At the first step the index is -1, which finds nothing, and the page is left. From
      // `confirm`, index 3, it leads to `newEmail`. Codes and token stay in state.
      const former = STEPS[STEPS.indexOf(step) - 1];
      if (former) setStep(former);
      else goBack();
    },
  };
}

export type EmailChange = ReturnType<typeof useEmailChange>;
