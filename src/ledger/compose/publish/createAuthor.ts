import { apiError } from '@/services/api/apiError';
import { type AccountOwner, accountScreenStore, authStore } from '@/session';

/** Whoever writes a draft, with their present token; fails as soon as they are no longer signed in. */
export type Author = () => Promise<AccountOwner>;

/**
 * Ties a draft to the account whose screens show it now. To be asked before each request: a draft
 * outlives many tokens, and must never go out under another name.
 */
export function createAuthor(): Author {
  const screens = accountScreenStore.getSnapshot();
  return async () => {
    const owner = await authStore.getAccountOwner({ settled: true });
    if (owner && accountScreenStore.isCurrent(screens)) return owner;
    throw apiError('Session expired', 'SESSION_CHANGED');
  };
}
