import { type DependencyList, useEffect, useMemo, useSyncExternalStore } from 'react';

import { createFinancialRuns, createRuns } from '@/session';

import { createPagedLoader, type PagedLoader, type PageSource } from './createPagedLoader';
import { type Reloads, useReloads } from './useReloads';
import { useRemade } from './useRemade';

type Options<Item> = Omit<PageSource<Item>, 'load'> &
  Reloads & {
    /** It is about money or notices: `load` gets a `FinancialSession`. */
    isFinancial?: boolean;
    /** For searches: what was found for the former dependencies stays until the first page is there. */
    keepsFormer?: boolean;
  };

/** What `usePages` gives, and `PagedList` of `@/ui/PagedList` shows. */
export type LoadedPages<Item> = ReturnType<typeof usePages<Item>>;

/**
 * A list that a screen loads page by page:
 *
 *     const entries = usePages((cursor) => accepted(getLedgerTimeline({ cursor })), [], { idOf });
 *
 * It starts over when a dependency changes.
 */
export function usePages<Item>(
  load: PageSource<Item>['load'],
  dependencies: DependencyList,
  { idOf, merge, refillsOnPull, isFinancial, keepsFormer, ...reloads }: Options<Item>,
) {
  const loader = useRemade<PagedLoader<Item>>((former) => {
    const shown = former?.getSnapshot();
    return createPagedLoader(
      isFinancial ? createFinancialRuns() : createRuns(),
      { load, idOf, merge, refillsOnPull },
      keepsFormer && shown?.phase === 'ready' ? shown.items : undefined,
    );
  }, dependencies);
  useEffect(() => loader.start(), [loader]);
  const state = useSyncExternalStore(loader.subscribe, loader.getSnapshot);
  useReloads(loader.reload, reloads, state);
  return useMemo(() => {
    const { reload, reloadStart, refresh, update, loadNextPage, retryNextPage } = loader;
    return {
      ...state,
      reload,
      reloadStart,
      refresh,
      update,
      loadNextPage,
      retryNextPage,
      idOf,
    };
  }, [state, loader, idOf]);
}
