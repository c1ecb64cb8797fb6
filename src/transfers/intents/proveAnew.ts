import { getApiErrorCode } from '@/services/api/apiError';
import type { FinancialSession } from '@/session/types';

/**
 * Has the person prove that they pay. A session that is renewed meanwhile ends the proof but not the
 * payment: they prove it anew.
 */
export async function proveAnew<Proof>(
  session: FinancialSession,
  presentSession: (session: FinancialSession) => Promise<FinancialSession | null>,
  prove: (session: FinancialSession) => Promise<Proof>,
): Promise<Proof> {
  try {
    return await prove(session);
  } catch (error) {
    if (getApiErrorCode(error) !== 'SESSION_CHANGED') throw error;
    const renewed = await presentSession(session);
    if (!renewed || renewed.revision === session.revision) throw error;
    return prove(renewed);
  }
}

const GIVEN_UP = ['AUTHORIZATION_CANCELLED', 'WORKFLOW_CHANGED'];

/** Whether a payment has ended because the person didn't want it any more, and knows so. */
export const isGivenUp = (error: unknown) => GIVEN_UP.includes(getApiErrorCode(error) ?? '');
