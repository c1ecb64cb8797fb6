import { isOutcomeUnknown } from '@/services/api/apiError';

import { classifyPaymentErrorCode } from '../public/classifyPaymentErrorCode';

/**
 * Whether a request may have been carried out although it failed: its answer got lost, or the answer to
 * the same request before it did. The session itself knows.
 */
export const mayBeDone = (error: unknown) =>
  isOutcomeUnknown(error) || classifyPaymentErrorCode(error) === 'PAYMENT_SESSION_INVALID_STATUS';
