/*
 * Reads the ledger timeline page by page and derives from it what the screen shows. Loaded entries
 * first lose those that the viewer has hidden, and only the rest is grouped. The hidden ones live
 * in a store outside React state, read again at each focus, so a change there filters the loaded
 * pages anew without asking the server.
 */
import { useFocusEffect } from 'expo-router';
import { useCallback, useMemo, useState, useSyncExternalStore } from 'react';

import { usePages } from '@/loading/usePages';
import { accepted } from '@/services/api/accepted';
import { getLedgerTimeline } from '@/services/api/ledger';

import { entryKey } from '../records/entryKey';
import { createHiddenEntries } from './createHiddenEntries';
import { groupDistributionTraces } from './groupDistributionTraces';
import { loadHiddenLedgerEntries, persistHiddenLedgerEntries } from './hiddenEntries';
import type { Viewer } from './useViewer';
import { withoutHidden } from './withoutHidden';

/**
 * One shared array keeps `loaded` the same between renders while nothing is ready; a fresh `[]`
 * would make both memos below run each time.
 */
const none: never[] = [];

/** The entries that are shown: without the hidden ones, and traces of one Token in one. */
export function useTimeline({ userId, storageId }: Viewer, isPostsOnly: boolean) {
  const [readings, setReadings] = useState(0);
  const pages = usePages(
    (cursor) => {
      // No cursor means that the first page is asked for. It counts at the asking, so a reading
      // that fails counts too.
      if (!cursor) setReadings((count) => count + 1);
      const filter = isPostsOnly ? 'posts' : undefined;
      return accepted(getLedgerTimeline({ cursor, filter }));
    },
    [isPostsOnly],
    { idOf: entryKey, onFocus: true, refillsOnPull: true },
  );

  // Made once per mount, so that `subscribe` and `hide` stay with one store; a new store at each
  // render would lose what was read.
  const [hiddenEntries] = useState(() =>
    createHiddenEntries({
      load: () => loadHiddenLedgerEntries(storageId),
      persist: (hidden) => persistHiddenLedgerEntries(hidden, storageId),
    }),
  );
  useFocusEffect(
    useCallback(() => {
      void hiddenEntries.read();
    }, [hiddenEntries]),
  );
  const hidden = useSyncExternalStore(hiddenEntries.subscribe, hiddenEntries.getSnapshot);

  const loaded = pages.phase === 'ready' ? pages.items : none;
  // Comes before the grouping, so that a hidden trace is no part of a group.
  const available = useMemo(() => withoutHidden(loaded, hidden, userId), [loaded, hidden, userId]);
  const entries = useMemo(() => groupDistributionTraces(available), [available]);

  return {
    pages: pages.phase === 'ready' ? { ...pages, items: entries } : pages,
    /** Each entry by itself. */
    available,
    hide: hiddenEntries.hide,
    /** How often the newest entries were read. */
    readings,
  };
}
