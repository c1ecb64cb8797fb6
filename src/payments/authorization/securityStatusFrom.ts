import { isAcceptedCode } from '@/services/api/accepted';
import { getApiErrorCode, isUnanswered } from '@/services/api/apiError';
import type { ApiEnvelope, PaymentSecurityStatus } from '@/services/api/types';

import { DirectPaymentSecurityError } from './DirectPaymentSecurityError';

/**
 * How the server says that this account proves its payments. Whatever else it says is no word about the
 * payment, and people read one text for all of it. A lost network speaks for itself.
 */
export async function securityStatusFrom(answer: Promise<ApiEnvelope<PaymentSecurityStatus>>) {
  try {
    const { code, data } = await answer;
    if (isAcceptedCode(code) && data) return data;
  } catch (error) {
    if (isUnanswered(error) || getApiErrorCode(error) === 'SESSION_CHANGED') throw error;
  }
  throw new DirectPaymentSecurityError('SECURITY_STATUS_UNAVAILABLE');
}
