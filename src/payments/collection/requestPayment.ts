import { answered } from '@/services/api/answered';
import {
  getPaymentSession,
  type PaymentRequestAnswer,
  requestPaymentSession,
} from '@/services/api/paymentSessions';
import type { PaymentSession } from '@/services/api/types';

import { mayBeDone } from '../sessions/mayBeDone';
import { readUntilAnswered } from '../sessions/readUntilAnswered';

/** What the merchant has scanned, and the wallet that shall collect. */
export type ScannedCode = { sessionId: string; scanSecret: string; contextId: string };

/** Whether the payer was asked for money, here or at another till. */
export const wasRequested = ({ status }: PaymentSession) => status !== 'CREATED';

/** What a session says in place of the answer that got lost. */
export const answerFrom = (session: PaymentSession): PaymentRequestAnswer => {
  const { status, operationId, amount, pollingIntervalMs } = session;
  return { status, operationId, amount, pollingIntervalMs };
};

/** Asks the payer for an amount. After a lost answer the session itself says what was asked. */
export async function requestPayment(
  code: ScannedCode,
  amount: string,
  waiting: Parameters<typeof readUntilAnswered>[1],
): Promise<PaymentRequestAnswer> {
  const { sessionId, scanSecret, contextId } = code;
  try {
    return await answered(requestPaymentSession(sessionId, { scanSecret, amount }, { contextId }));
  } catch (error) {
    console.error('Payment session request failed:', error);
    if (!mayBeDone(error)) throw error;
    const read = () => getPaymentSession(sessionId, { contextId });
    const session = await readUntilAnswered(read, waiting);
    if (!session || !wasRequested(session)) throw error;
    return answerFrom(session);
  }
}
