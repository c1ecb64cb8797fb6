/*
 * Checks that a known code is found as the error's code or as its message, where white space
 * around it is ignored but the case of the letters counts.
 */
import { apiError } from '@/services/api/apiError';

import { classifyPaymentErrorCode } from './classifyPaymentErrorCode';

test.each([
  [apiError('Too many tries', 'PAYMENT_PIN_LOCKED'), 'PAYMENT_PIN_LOCKED'],
  [new Error(' PAYMENT_SESSION_EXPIRED '), 'PAYMENT_SESSION_EXPIRED'],
  [apiError('PAYMENT_PIN_INVALID', 'FORBIDDEN'), 'PAYMENT_PIN_INVALID'],
  [new Error('payment_pin_invalid'), null],
  [apiError('Verify again', 'PAYMENT_AUTH_REQUIRED'), null],
  ['PAYMENT_PIN_INVALID', null],
])('%s is %s', (error, code) => expect(classifyPaymentErrorCode(error)).toBe(code));
