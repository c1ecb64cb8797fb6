import type { ServerEnvironment, ServerEnvironmentSnapshot } from '@/environment';

import type { AccountOwner, AuthStore, FinancialSession, SessionSnapshot } from './types';

/** One piece of work that waits, and what it began with. */
export type Run<Owner extends AccountOwner = AccountOwner> = {
  /** Null when nobody is signed in (or, for money, when the account isn't tied to its wallet). */
  readonly owner: Owner | null;
  readonly environment: ServerEnvironmentSnapshot;
  /** Ask after every wait, before anything is written or shown. */
  isCurrent(): Promise<boolean>;
  /** The same, answered at once and without a look at the stored token. */
  isLatest(): boolean;
};

/**
 * The "capture, await, check" of a screen or a service. A run goes stale when somebody signs in or
 * out, the server changes, or a newer run of the same `Runs` begins. A renewed token makes it stale
 * too: a screen loads again when `useAccountOwner` gives it a new owner.
 */
export type Runs<Owner extends AccountOwner = AccountOwner> = {
  /** Lets running changes of the session end, then captures. */
  begin(): Promise<Run<Owner>>;
  /** Makes whatever is under way stale: the screen lost its focus, the search was cleared. */
  cancel(): void;
};

type Dependencies = {
  authStore: AuthStore;
  getSessionSnapshot: () => SessionSnapshot;
  environment: ServerEnvironment;
};

const MAX_ROUNDS = 10;

export function createRunsOf({ authStore, getSessionSnapshot, environment }: Dependencies) {
  function createRunsFor<Owner extends AccountOwner>(
    capture: () => Promise<Owner | null>,
    isStored: (owner: Owner) => Promise<boolean>,
  ): Runs<Owner> {
    let latest = 0;
    return {
      async begin() {
        latest += 1;
        const mine = latest;
        const startedOn = environment.getServerEnvironmentSnapshot();
        const owner = await capture();
        const revision = owner?.revision ?? getSessionSnapshot().revision;
        const isLatest = () =>
          mine === latest &&
          environment.isCurrentServerEnvironment(startedOn) &&
          getSessionSnapshot().revision === revision;
        return {
          owner,
          environment: startedOn,
          isLatest,
          isCurrent: async () =>
            isLatest() && (owner === null || (await isStored(owner))) && isLatest(),
        };
      },
      cancel() {
        latest += 1;
      },
    };
  }

  return {
    createRuns: () =>
      createRunsFor<AccountOwner>(
        () => authStore.getAccountOwner({ settled: true }),
        authStore.isCurrentAccountOwner,
      ),
    /** For work with money and notices: its owner is a `FinancialSession`. */
    createFinancialRuns: () =>
      createRunsFor<FinancialSession>(async () => {
        for (let round = 1; round <= MAX_ROUNDS; round += 1) {
          await authStore.waitForSessionSettled();
          const { revision } = getSessionSnapshot();
          const session = await authStore.prepareFinancialSession();
          // No proof because the session moved meanwhile doesn't mean that nobody could give one.
          if (session || getSessionSnapshot().revision === revision) return session;
        }
        return null; // better a page that says so than one that waits for ever
      }, authStore.isCurrentFinancialSession),
  };
}
