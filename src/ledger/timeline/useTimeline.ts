import { useFocusEffect } from 'expo-router';
import { useCallback, useMemo, useState, useSyncExternalStore } from 'react';

import { isSessionMissing } from '@/loading/answerOf';
import { usePages } from '@/loading/usePages';
import { accepted } from '@/services/api/accepted';
import { getLedgerTimeline } from '@/services/api/ledger';

import { entryKey } from '../records/entryKey';
import { createHiddenEntries, isHidden } from './createHiddenEntries';
import { groupDistributionTraces } from './groupDistributionTraces';
import { loadHiddenLedgerEntries, persistHiddenLedgerEntries } from './hiddenEntries';
import type { TimelineSession } from './useTimelineSession';

const none: never[] = [];

/** The entries as loaded, and as shown: without the hidden ones, and traces of one Token in one. */
export function useTimeline({ storageId }: TimelineSession, isPostsOnly: boolean) {
  const [readings, setReadings] = useState(0);
  const pages = usePages(
    (cursor, owner) => {
      if (!cursor) setReadings((count) => count + 1);
      const filter = isPostsOnly ? 'posts' : undefined;
      return accepted(getLedgerTimeline({ cursor, filter }, owner));
    },
    [isPostsOnly],
    { idOf: entryKey, onFocus: true, refillsOnPull: true },
  );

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

  const isReady = pages.phase === 'ready';
  // Nobody is signed in any more: what was loaded is no longer theirs to see.
  const isSignedOut =
    isReady && (isSessionMissing(pages.refreshError) || isSessionMissing(pages.nextPageError));
  const loaded = isReady && !isSignedOut ? pages.items : none;
  const available = useMemo(
    () => loaded.filter((entry) => !isHidden(hidden, entry)),
    [loaded, hidden],
  );
  const entries = useMemo(() => groupDistributionTraces(available), [available]);

  return {
    pages,
    /** For pictures: each entry by itself. */
    available,
    entries,
    hide: hiddenEntries.hide,
    hasFailed: pages.phase === 'failed' || isSignedOut,
    /** How often the newest entries were read. */
    readings,
  };
}
