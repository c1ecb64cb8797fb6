/*
 * Shows the PIN question and has the server check what was typed. Each question is an object of
 * its own, and the state of a check is tied to that object, so an error or a spinner doesn't carry
 * over to the next question.
 */
import { useState } from 'react';

import { useTranslation } from '@/i18n';
import { paymentErrorText } from '@/payments/public/paymentErrorText';
import { accepted } from '@/services/api/accepted';
import { verifyPaymentSecurityPin } from '@/services/api/paymentSecurity';

import { useQuestion } from '../../questions/useQuestion';

type Check = { of: object | null; attempt: number; isBusy: boolean; error?: string };

/**
 * Asks for the PIN, without a payment that it would be good for. A check that is still running when the
 * person gives up says nothing about the next payment.
 */
export function usePinQuestion() {
  const { t } = useTranslation();
  const question = useQuestion<object>();
  const { subject, agree } = question;
  const [latest, setCheck] = useState<Check>({ of: null, attempt: 0, isBusy: false });
  // Derived while rendering, so a new question starts without the old error. The first question
  // has attempt 1, a wrong PIN makes it 2, and the question after that starts with 3.
  const check: Check =
    latest.of === subject ? latest : { of: subject, attempt: latest.attempt + 1, isBusy: false };

  async function submit(pin: string) {
    const { attempt } = check;
    setCheck({ of: subject, attempt, isBusy: true });
    const fault = await accepted(verifyPaymentSecurityPin(pin)).then(
      ({ verified }) => (verified === true ? null : t('paymentErrors.pinInvalid')),
      (error: unknown) => paymentErrorText(t, error, 'scan.securityCheckUnavailable'),
    );
    if (fault === null) return agree();
    // Reads the present state, as another question may have stored its own check while this one
    // ran. The late fault is then dropped.
    setCheck((present) =>
      present.of === subject
        ? { of: subject, attempt: attempt + 1, isBusy: false, error: fault }
        : present,
    );
  }

  return {
    // The object is empty, but it must be new each time: questions are told apart by reference.
    ask: () => question.ask({}),
    modalProps: {
      visible: subject !== null,
      attempt: check.attempt,
      isBusy: check.isBusy,
      errorMessage: check.error,
      onSubmit: submit,
      onCancel: question.decline,
    },
  };
}
