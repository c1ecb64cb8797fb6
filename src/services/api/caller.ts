import type { ServerEnvironmentSnapshot } from '@/environment';

/**
 * For whom a request is made. An `AccountOwner` or a `FinancialSession` can be passed as it is: the
 * request then carries its token, and whoever holds it re-checks it after the wait. Without a token
 * the request belongs to the screens of the signed-in account.
 */
export type Caller = { token?: string; environment?: ServerEnvironmentSnapshot };

/** A caller that may act for a merchant's wallet. */
export type ContextCaller = Caller & { contextId?: string | null };

export const callerOptions = ({ token, environment }: Caller = {}) => ({ token, environment });

export const contextOptions = (caller: ContextCaller = {}) => ({
  ...callerOptions(caller),
  contextId: caller.contextId ?? 'personal',
});
