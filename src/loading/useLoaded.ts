import { type DependencyList, useEffect, useMemo, useSyncExternalStore } from 'react';

import {
  type AccountOwner,
  createFinancialRuns,
  createRuns,
  type FinancialSession,
  type Runs,
} from '@/session';

import type { Ask } from './answerOf';
import { createLoader, type Loaded, type Loader } from './createLoader';
import { type Reloads, useReloads } from './useReloads';
import { useRemade } from './useRemade';

type Options = Reloads & {
  /** It says the same to everybody, signed in or not: no change of the account concerns it. */
  isPublic?: boolean;
  /** It is about money or notices: `load` gets a `FinancialSession`. */
  isFinancial?: boolean;
  /** For searches: what was found for the former dependencies stays until the answer is there. */
  keepsFormer?: boolean;
};

const nobody: AccountOwner = { token: '', revision: -1 };

const publicRuns = (runs: Runs): Runs => ({
  ...runs,
  async begin() {
    const run = await runs.begin();
    const isOvertaken = async () => (await run.getStaleness()) === 'overtaken';
    return {
      ...run,
      owner: nobody,
      getStaleness: async () => ((await isOvertaken()) ? 'overtaken' : null),
    };
  },
  subscribe: () => () => {},
});

/** What `useLoaded` gives, and `LoadedPage` of `@/ui/LoadedPage` shows. */
export type LoadedThing<T extends NonNullable<unknown>> = Loaded<T> &
  Pick<Loader<T>, 'reload' | 'refresh' | 'update'>;

/**
 * One thing that a screen loads, with everything that can happen on the way:
 *
 *     const merchant = useLoaded(() => accepted(getMerchant(id)), [id], { onFocus: true });
 *
 * It starts over when a dependency changes.
 */
export function useLoaded<T extends NonNullable<unknown>>(
  load: Ask<T, FinancialSession>,
  dependencies: DependencyList,
  options: Options & { isFinancial: true },
): LoadedThing<T>;
export function useLoaded<T extends NonNullable<unknown>>(
  load: Ask<T, AccountOwner>,
  dependencies: DependencyList,
  options?: Options,
): LoadedThing<T>;
export function useLoaded<T extends NonNullable<unknown>>(
  load: Ask<T, FinancialSession>,
  dependencies: DependencyList,
  { isPublic, isFinancial, keepsFormer, ...reloads }: Options = {},
) {
  const loader = useRemade<Loader<T>>((former) => {
    const runs: Runs = isFinancial ? createFinancialRuns() : createRuns();
    const shown = former?.getSnapshot();
    return createLoader(
      (isPublic ? publicRuns(runs) : runs) as Runs<FinancialSession>, // others don't ask for more
      load,
      keepsFormer && shown?.phase === 'ready' ? shown.data : undefined,
    );
  }, dependencies);
  useEffect(() => loader.start(), [loader]);
  const state = useSyncExternalStore(loader.subscribe, loader.getSnapshot);
  useReloads(loader.reload, reloads, state);
  return useMemo(() => {
    const { reload, refresh, update } = loader;
    return { ...state, reload, refresh, update };
  }, [state, loader]);
}
