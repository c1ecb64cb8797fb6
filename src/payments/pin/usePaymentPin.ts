import { useState } from 'react';

import { type TextKey, useTranslation } from '@/i18n';
import { getLocalizedApiErrorMessage, wordsOf } from '@/i18n/apiErrors';
import { useAction } from '@/loading/useAction';
import { useLoaded } from '@/loading/useLoaded';
import { goBack } from '@/platform/navigation';
import { accepted } from '@/services/api/accepted';
import { getPaymentSecurityStatus, setPaymentSecurityPin } from '@/services/api/payments';

import { classifyPaymentErrorCode } from '../public/classifyPaymentErrorCode';
import { PIN_LENGTH } from './PinField';

export type PinName = 'current' | 'new' | 'confirm';

const isWhole = (digits: string) => digits.length === PIN_LENGTH;

/** Sets the account's payment PIN, or changes it for somebody who knows the present one. */
export function usePaymentPin() {
  const { t } = useTranslation();
  const [pins, setPins] = useState({ current: '', new: '', confirm: '' });
  const [hasMismatch, setMismatch] = useState(false);
  const status = useLoaded(() => accepted(getPaymentSecurityStatus()), []);
  const saving = useAction();
  const isPinSet = status.phase === 'ready' && status.data.pinConfigured;

  function errorText() {
    if (hasMismatch) return t('paymentSecurity.pinMismatch');
    if (!saving.error) return undefined;
    const knownTexts: { [code: string]: TextKey | undefined } = {
      PAYMENT_PIN_INVALID: 'paymentSecurity.wrongCurrentPin',
      PAYMENT_PIN_LOCKED: 'paymentErrors.pinLocked',
    };
    const known = knownTexts[classifyPaymentErrorCode(saving.error) ?? ''];
    return known
      ? t(known)
      : getLocalizedApiErrorMessage(t, wordsOf(saving.error), 'common.failed');
  }

  return {
    status,
    pins,
    errorText: errorText(),
    isBusy: saving.isBusy,
    canSubmit: isWhole(pins.new) && isWhole(pins.confirm) && (!isPinSet || isWhole(pins.current)),

    change(name: PinName, digits: string) {
      setPins((typed) => ({ ...typed, [name]: digits }));
      setMismatch(false);
      saving.forgetError();
    },

    submit() {
      const isSame = pins.new === pins.confirm;
      setMismatch(!isSame);
      if (!isSame) return;
      const currentPin = isPinSet ? pins.current : undefined;
      void saving.run(async () => {
        try {
          await accepted(setPaymentSecurityPin(pins.new, currentPin));
        } catch (error) {
          void status.reload(); // the PIN may be set, and only the answer lost
          throw error;
        }
      }, goBack);
    },
  };
}
