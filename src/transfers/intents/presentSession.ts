import { authStore, createFinancialRuns } from '@/session';
import type { FinancialSession } from '@/session/types';

import { isSamePayer } from './isSamePayer';

/**
 * The session of a payment as it is now: its token may have been renewed meanwhile. Null once somebody
 * else is signed in.
 */
export async function presentSession(session: FinancialSession): Promise<FinancialSession | null> {
  if (await authStore.isCurrentFinancialSession(session)) return session;
  const { owner } = await createFinancialRuns().begin();
  const isSameAccount =
    isSamePayer(session, owner) && owner?.environment.baseUrl === session.environment.baseUrl;
  return isSameAccount ? owner : null;
}
