import type { TextKey, Translate } from '@/i18n';
import { getLocalizedApiErrorMessage, wordsOf } from '@/i18n/apiErrors';

import { classifyPaymentErrorCode } from './classifyPaymentErrorCode';

/** What people read about a payment that was refused. */
export const paymentErrorText = (t: Translate, error: unknown, fallback: TextKey) =>
  getLocalizedApiErrorMessage(t, classifyPaymentErrorCode(error) ?? wordsOf(error), fallback);
