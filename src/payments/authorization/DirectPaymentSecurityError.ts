import { codedError } from '@/services/api/codedError';

type DirectPaymentSecurityCode =
  // Ended without a payment, and nobody needs to be told.
  | 'AUTHORIZATION_CANCELLED'
  | 'SESSION_CHANGED'
  // The server's answers can't be relied on.
  | 'SECURITY_STATUS_UNAVAILABLE'
  | 'SECURITY_VERIFY_UNAVAILABLE'
  // The person can't prove who they are.
  | 'BIOMETRIC_UNAVAILABLE'
  | 'PAYMENT_PIN_LOCKED';

export class DirectPaymentSecurityError extends codedError<DirectPaymentSecurityCode>(
  'DirectPaymentSecurityError',
) {}
