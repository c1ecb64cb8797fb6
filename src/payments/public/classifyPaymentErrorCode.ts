/*
 * Looks for one of the known payment codes in an error and answers null when there is none.
 */
import { getApiErrorCode } from '@/services/api/apiError';

const PAYMENT_ERROR_CODES = [
  'PAYMENT_SESSION_UNAVAILABLE',
  'PAYMENT_SESSION_EXPIRED',
  'PAYMENT_SESSION_ALREADY_CLAIMED',
  'PAYMENT_SESSION_INVALID_STATUS',
  'PAYMENT_AUTH_NOT_CONFIGURED',
  'PAYMENT_PIN_INVALID',
  'PAYMENT_PIN_LOCKED',
  'PAYMENT_BIOMETRIC_CREDENTIAL_INVALID',
  'PAYMENT_AUTH_CHALLENGE_EXPIRED',
  'PAYMENT_AUTH_CHALLENGE_REPLAYED',
  'PAYMENT_SIGNATURE_INVALID',
  'PAYMENT_REQUEST_MISMATCH',
] as const;

export type PaymentErrorCode = (typeof PAYMENT_ERROR_CODES)[number];

/** Why the server refused a payment. Some of its answers carry the code as their message. */
export function classifyPaymentErrorCode(error: unknown): PaymentErrorCode | null {
  if (!(error instanceof Error)) return null;
  // The order matters: the error's own code wins over its message. With FORBIDDEN as code and
  // PAYMENT_PIN_INVALID as message, the first matches nothing, so the second is the answer.
  const candidates = [getApiErrorCode(error), error.message.trim()];
  return (
    candidates.flatMap((text) => PAYMENT_ERROR_CODES.filter((code) => code === text))[0] ?? null
  );
}
