import type { ServerEnvironment, ServerEnvironmentSnapshot } from '@/environment';

import type { AccountOwner, AuthStore, FinancialSession } from './types';

/** One piece of work that waits, and what it began with. */
export type Run = {
  readonly environment: ServerEnvironmentSnapshot;
  /** Null when nobody is signed in. */
  readonly owner: AccountOwner | null;
  /** Ask after every wait: false once somebody else is signed in, or newer work of these runs began. */
  isCurrent(): Promise<boolean>;
  /** The same without a look at the stored token, where the answer is needed at once. */
  isLatest(): boolean;
};

/** A run that handles money or notices. */
export type FinancialRun = Run & { readonly session: FinancialSession | null };

export type Runs<R extends Run = Run> = {
  /** Waits for changes of the session to end, then captures. Work begun earlier is stale from now on. */
  begin(): Promise<R>;
  /** Whatever is under way is stale from now on. */
  cancel(): void;
};
