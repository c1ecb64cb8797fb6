import { accepted } from '@/services/api/accepted';
import {
  getPaymentSession,
  type PaymentRequestAnswer,
  requestPaymentSession,
} from '@/services/api/payments';

import { isInDoubt } from '../sessions/isInDoubt';
import { readSessionStatus } from '../sessions/readSessionStatus';

/** What the merchant has scanned, and the wallet that shall collect. */
export type ScannedCode = { sessionId: string; scanSecret: string; contextId: string };

export type Requested = { answer: PaymentRequestAnswer } | { refusal: string };

/** Asks the payer for an amount. After a lost answer the session itself says what was asked. */
export async function requestPayment(code: ScannedCode, amount: string): Promise<Requested> {
  const { sessionId, scanSecret, contextId } = code;
  try {
    const sent = await requestPaymentSession(sessionId, { scanSecret, amount }, { contextId });
    return sent.code === 0 && sent.data ? { answer: sent.data } : { refusal: sent.message };
  } catch (error) {
    console.error('Payment session request failed:', error);
    if (!isInDoubt(error)) throw error;
    const session = await accepted(getPaymentSession(sessionId, { contextId })).catch(() => null);
    const { isWaitingForPayer, isAuthorizing, isSucceeded } = readSessionStatus(session?.status);
    if (!session || !(isWaitingForPayer || isAuthorizing || isSucceeded)) throw error;
    const { status, amount: asked, pollingIntervalMs } = session;
    return { answer: { status, amount: asked, pollingIntervalMs } };
  }
}
