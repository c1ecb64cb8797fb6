/*
 * Keeps what is typed on the PIN page and saves it. The loaded status decides whether the current
 * PIN is required and sent; submit compares the two new entries, then runs save through useAction,
 * which supplies the busy flag and the error. A failed save reloads the status, since a lost
 * answer may hide a change on the server.
 */
import { useRef, useState } from 'react';

import { type TextKey, useTranslation } from '@/i18n';
import { getLocalizedApiErrorMessage, wordsOf } from '@/i18n/apiErrors';
import { useAction } from '@/loading/useAction';
import { useLoaded } from '@/loading/useLoaded';
import { goBack } from '@/platform/navigation';
import { accepted } from '@/services/api/accepted';
import { isOutcomeUnknown } from '@/services/api/apiError';
import {
  getPaymentSecurityStatus,
  setPaymentSecurityPin,
  verifyPaymentSecurityPin,
} from '@/services/api/paymentSecurity';

import { classifyPaymentErrorCode } from '../public/classifyPaymentErrorCode';
import { PIN_LENGTH } from './PinField';

export type PinName = 'current' | 'new' | 'confirm';

const isWhole = (digits: string) => digits.length === PIN_LENGTH;

/**
 * A failed check counts as false, so save falls back to the error it already had.
 */
const isPresentPin = (pin: string) =>
  accepted(verifyPaymentSecurityPin(pin)).then(
    ({ verified }) => verified,
    () => false,
  );

/** Sets the account's payment PIN, or changes it for somebody who knows the present one. */
export function usePaymentPin() {
  const { t } = useTranslation();
  const [pins, setPins] = useState({ current: '', new: '', confirm: '' });
  const [hasMismatch, setMismatch] = useState(false);
  const status = useLoaded(() => accepted(getPaymentSecurityStatus()), []);
  const saving = useAction();
  // The new PIN of the latest save whose outcome is unknown. A ref will do, since nothing on
  // screen depends on it.
  const unansweredPin = useRef<string>(undefined);
  const isPinSet = status.phase === 'ready' && status.data.pinConfigured;

  function errorText() {
    if (hasMismatch) return t('paymentSecurity.pinMismatch');
    if (!saving.error) return undefined;
    const knownTexts: { [code: string]: TextKey | undefined } = {
      PAYMENT_PIN_INVALID: 'paymentSecurity.wrongCurrentPin',
      PAYMENT_PIN_LOCKED: 'paymentErrors.pinLocked',
    };
    // A code missing from the table gets the general wording below.
    const known = knownTexts[classifyPaymentErrorCode(saving.error) ?? ''];
    return known
      ? t(known)
      : getLocalizedApiErrorMessage(t, wordsOf(saving.error), 'common.failed');
  }

  // Suppose 111111 is to become 222222 and the answer is lost. The repeat is refused because
  // 111111 no longer holds; 222222 is remembered and verifies, so save returns as a success.
  async function save() {
    try {
      await accepted(setPaymentSecurityPin(pins.new, isPinSet ? pins.current : undefined));
    } catch (error) {
      // After a lost answer the new PIN may be the present one, and the old one a wrong one.
      const isWrongPin = classifyPaymentErrorCode(error) === 'PAYMENT_PIN_INVALID';
      const isRepeated = unansweredPin.current === pins.new;
      if (isWrongPin && isRepeated && (await isPresentPin(pins.new))) return;
      if (isOutcomeUnknown(error)) unansweredPin.current = pins.new;
      void status.reload();
      throw error;
    }
  }

  return {
    status,
    pins,
    errorText: errorText(),
    isBusy: saving.isBusy,
    canSubmit: isWhole(pins.new) && isWhole(pins.confirm) && (!isPinSet || isWhole(pins.current)),

    change(name: PinName, digits: string) {
      // Built on the latest state, so that two changes before a render don't overwrite each other.
      setPins((typed) => ({ ...typed, [name]: digits }));
      setMismatch(false);
      saving.forgetError();
    },

    submit() {
      // A mismatch ends here, before any request.
      const isSame = pins.new === pins.confirm;
      setMismatch(!isSame);
      if (!isSame) return;
      void saving.run(save, goBack);
    },
  };
}
