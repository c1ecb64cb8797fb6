import { type DependencyList, useEffect, useMemo, useSyncExternalStore } from 'react';

import { type AccountOwner, createRuns } from '@/session';

import type { Ask } from './answerOf';
import { createLoader } from './createLoader';
import { type Reloads, useReloads } from './useReloads';
import { useRemade } from './useRemade';

/** What `useLoaded` gives, and `LoadedPage` of `@/ui/LoadedPage` shows. */
export type LoadedThing<T extends NonNullable<unknown>> = ReturnType<typeof useLoaded<T>>;

/**
 * One thing that a screen loads, with everything that can happen on the way:
 *
 *     const merchant = useLoaded(() => accepted(getMerchant(id)), [id], { onFocus: true });
 *
 * It starts over when a dependency changes.
 */
export function useLoaded<T extends NonNullable<unknown>>(
  load: Ask<T, AccountOwner>,
  dependencies: DependencyList,
  reloads: Reloads = {},
) {
  const loader = useRemade(() => createLoader(createRuns(), load), dependencies);
  useEffect(() => loader.start(), [loader]);
  useReloads(loader.reload, reloads);
  const state = useSyncExternalStore(loader.subscribe, loader.getSnapshot);
  return useMemo(() => {
    const { reload, refresh, update } = loader;
    return { ...state, reload, refresh, update };
  }, [state, loader]);
}
