/*
 * Sorts a login answer into one outcome without storing anything. The checks run from the
 * envelope's code over the completeness of the session and the role to the question whether the
 * right account was reached. A session that passes them gets a default context on its way out.
 */
import type { ApiEnvelope, AuthContext, LoginResult } from '@/services/api/types';
import type { NewSession } from '@/session';
import { completeSession } from '@/session/completeSession';

import { normalizeEmail } from '@/services/api/normalizeEmail';

/**
 * Everything is optional and the role is any string, so each part must be checked before use.
 */
type Answer = Partial<Omit<LoginResult, 'role'>> & { role?: string };

export type SignInGoal = {
  /** The saved account that must be reached; any when empty. */
  accountId?: string;
  prefillEmail?: string;
};

export type SignInOutcome =
  | { kind: 'signed-in'; session: NewSession; replacesMissingAccount: boolean }
  | { kind: 'refused'; message: string }
  | { kind: 'throttled' }
  | { kind: 'failed' }
  | { kind: 'other-account' };

/**
 * The result names a context from its own list: with x and y, wanting 'y' gives y, wanting 'z'
 * gives x. An empty list gets a personal context with the user's wallet.
 */
function withDefaultContext(session: Omit<NewSession, 'defaultContextId'>, wanted?: string) {
  const personal: AuthContext = {
    contextId: 'personal',
    type: 'PERSONAL',
    label: 'Personal',
    walletAddress: session.user.walletAddress,
  };
  const contexts = session.contexts.length > 0 ? session.contexts : [personal];
  const named = contexts.find(({ contextId }) => contextId === wanted) ?? contexts[0];
  return { ...session, contexts, defaultContextId: named?.contextId };
}

/** What the server's answer to an e-mail and a password means, before anything is stored. */
export function readSignIn(
  { code, message, data }: ApiEnvelope<Answer | null>,
  email: string,
  goal: SignInGoal = {},
): SignInOutcome {
  // Comes first, or a 429 with a message would end as 'refused'.
  if (code === 429) return { kind: 'throttled' };
  if (code !== 0 || !data) return message ? { kind: 'refused', message } : { kind: 'failed' };

  const session = completeSession(data as Partial<LoginResult>);
  const isPerson = data.role === 'user' || data.role === 'consumer';
  if (!session || !isPerson) return { kind: 'failed' };

  // A missing or empty account id accepts whoever signed in.
  const isWanted = !goal.accountId || session.user.id === goal.accountId;
  // The account that was picked is gone; the same e-mail belongs to its successor.
  const replacesMissingAccount =
    !isWanted &&
    data.selectedAccountMissing === true &&
    normalizeEmail(email) === normalizeEmail(goal.prefillEmail ?? '');
  if (!isWanted && !replacesMissingAccount) return { kind: 'other-account' };
  return {
    kind: 'signed-in',
    session: withDefaultContext(session, data.defaultContextId),
    replacesMissingAccount,
  };
}
