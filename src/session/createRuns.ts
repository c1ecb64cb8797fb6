import type { ServerEnvironment, ServerEnvironmentSnapshot } from '@/environment';

import type { AccountScreens } from './createAccountScreens';
import type { GuardedWrites } from './createGuardedWrites';
import type { AccountOwner, AuthStore, FinancialSession } from './types';

/**
 * Why a run is stale. "renewed": the account is the same, but its token or wallet has changed, so the
 * work is worth repeating. "overtaken" by newer work or a closed page, and "account" for another
 * account or server: nobody waits for it any more.
 */
export type Staleness = 'overtaken' | 'account' | 'renewed';

/** One piece of work that waits, and what it began with. */
export type Run<Owner extends AccountOwner = AccountOwner> = {
  /** Null when nobody is signed in (or, for money, when the account isn't tied to its wallet). */
  readonly owner: Owner | null;
  readonly environment: ServerEnvironmentSnapshot;
  /** Ask after every wait, before anything is written or shown. */
  isCurrent(): Promise<boolean>;
  /** The same, answered at once and without a look at the stored token. */
  isLatest(): boolean;
  /** Null while the run is current. Waits for running changes of the session, which may yet decide. */
  getStaleness(): Promise<Staleness | null>;
};

/**
 * The "capture, await, check" of a screen or a service. A run goes stale when somebody signs in or
 * out, the server changes, or a newer run of the same `Runs` begins. A renewed token makes it stale
 * too: then ask again. The loaders of `src/loading/` do all of this by themselves.
 */
export type Runs<Owner extends AccountOwner = AccountOwner> = {
  /** Lets running changes of the session end, then captures. */
  begin(): Promise<Run<Owner>>;
  /** Makes whatever is under way stale: the screen lost its focus, the search was cleared. */
  cancel(): void;
  /**
   * Tells of what makes runs stale from outside: "account" at once, maybe in the middle of a change
   * of the session, "renewed" after every settled change.
   */
  subscribe(listener: (change: Exclude<Staleness, 'overtaken'>) => void): () => void;
};

type Dependencies = {
  authStore: AuthStore;
  session: Pick<GuardedWrites, 'getSessionSnapshot' | 'subscribeSessionOwner'>;
  accountScreens: AccountScreens;
  environment: ServerEnvironment;
};

const MAX_ROUNDS = 10;

export function createRunsOf({ authStore, session, accountScreens, environment }: Dependencies) {
  const { getSessionSnapshot } = session;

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
        const screens = accountScreens.getSnapshot();
        const revision = owner?.revision ?? getSessionSnapshot().revision;
        const isLatest = () =>
          mine === latest &&
          environment.isCurrentServerEnvironment(startedOn) &&
          getSessionSnapshot().revision === revision;
        const isCurrent = async () =>
          isLatest() && (owner === null || (await isStored(owner))) && isLatest();
        return {
          owner,
          environment: startedOn,
          isLatest,
          isCurrent,
          async getStaleness() {
            do {
              await authStore.waitForSessionSettled();
              if (await isCurrent()) return null;
            } while (getSessionSnapshot().pending);
            if (mine !== latest) return 'overtaken';
            const isSameAccount =
              environment.isCurrentServerEnvironment(startedOn) &&
              accountScreens.isCurrent(screens);
            return isSameAccount ? 'renewed' : 'account';
          },
        };
      },
      cancel() {
        latest += 1;
      },
      subscribe(listener) {
        const subscriptions = [
          accountScreens.subscribe(() => listener('account')),
          session.subscribeSessionOwner(() => listener('renewed')),
        ];
        return () => subscriptions.forEach((unsubscribe) => unsubscribe());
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
