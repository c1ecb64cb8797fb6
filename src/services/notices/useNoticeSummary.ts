import { useFocusEffect } from 'expo-router';
import { useCallback, useState, useSyncExternalStore } from 'react';

import { createLoader } from '@/loading/createLoader';
import { useReloads } from '@/loading/useReloads';
import type { Caller } from '@/services/api';
import { getConsumerNoticeSummary, getPersonalNoticeSummary } from '@/services/api/notices';
import type { ApiEnvelope, NoticeSummary } from '@/services/api/types';
import { createFinancialRuns } from '@/session';

import { subscribePersonalNoticeChanges } from './noticeReading';

type Ask = (caller: Caller) => Promise<ApiEnvelope<NoticeSummary>>;

// The whole answer: one that refuses takes the counts away, while none at all leaves them standing.
const createSummaryLoader = (ask: Ask) => createLoader(createFinancialRuns(), ask);

/** Null until the server has answered, each time that the screen comes to light. */
function useNoticeSummary(ask: Ask): NoticeSummary | null {
  const [loader, setLoader] = useState(() => createSummaryLoader(ask));
  useFocusEffect(
    useCallback(() => {
      const fresh = createSummaryLoader(ask);
      setLoader(fresh);
      const stopLoading = fresh.start();
      const stopListening = subscribePersonalNoticeChanges(() => void fresh.reload());
      return () => {
        stopListening();
        stopLoading();
      };
    }, [ask]),
  );
  useReloads(loader.reload, { onForeground: true, everyMs: 15_000 });
  const summary = useSyncExternalStore(loader.subscribe, loader.getSnapshot);
  return summary.phase === 'ready' && summary.data.code === 0 ? summary.data.data : null;
}

/** How much is new about the personal wallet. */
export const usePersonalNoticeSummary = () => useNoticeSummary(getPersonalNoticeSummary);

/** How much is new in the notice centre, and its newest notice. */
export const useConsumerNoticeSummary = () => useNoticeSummary(getConsumerNoticeSummary);
