import type { LoginResult } from '@/services/api/types';

import type { NewSession } from './types';

/**
 * The answer of a sign-in as the session keeps it. Nothing when a part is missing: such an answer must
 * be refused before the session changes, so that whoever is signed in stays so.
 */
export function completeSession(
  answer: Partial<Omit<LoginResult, 'defaultContextId'>> | null | undefined,
): Omit<NewSession, 'defaultContextId'> | undefined {
  const { accessToken, refreshToken, user, contexts } = answer ?? {};
  if (!accessToken || !refreshToken || !user?.id || !user.walletAddress) return undefined;
  return {
    accessToken,
    refreshToken,
    user: { ...user, publicId: user.publicId || user.id },
    contexts: Array.isArray(contexts) ? contexts : [],
  };
}
