import { useFocusEffect } from 'expo-router';
import { useCallback, useState } from 'react';

import { foreground } from '@/platform/foreground';
import type { Caller } from '@/services/api/caller';
import { getConsumerNoticeSummary, getPersonalNoticeSummary } from '@/services/api/notices';
import type { ApiEnvelope, NoticeSummary } from '@/services/api/types';
import { createFinancialRuns } from '@/session';

import { subscribePersonalNoticeChanges } from './noticeReading';

const REFRESH_MS = 15_000;

/** Null until the server has answered, each time that the screen comes to light or the session changes. */
function useNoticeSummary(
  ask: (caller: Caller) => Promise<ApiEnvelope<NoticeSummary>>,
): NoticeSummary | null {
  const [summary, setSummary] = useState<NoticeSummary | null>(null);

  useFocusEffect(
    useCallback(() => {
      const runs = createFinancialRuns();
      async function refresh() {
        const run = await runs.begin();
        try {
          const answer = run.owner && (await ask(run.owner));
          if (await run.isCurrent()) setSummary((answer?.code === 0 && answer.data) || null);
        } catch {
          // What is shown stays until the next look.
        }
      }
      function startOver() {
        setSummary(null);
        void refresh();
      }
      startOver();
      const timer = setInterval(() => foreground.getSnapshot() && refresh(), REFRESH_MS);
      const subscriptions = [
        runs.subscribe(startOver),
        subscribePersonalNoticeChanges(refresh),
        foreground.subscribe((isForeground) => isForeground && refresh()),
      ];
      return () => {
        clearInterval(timer);
        subscriptions.forEach((unsubscribe) => unsubscribe());
        runs.cancel();
      };
    }, [ask]),
  );
  return summary;
}

/** How much is new about the personal wallet. */
export const usePersonalNoticeSummary = () => useNoticeSummary(getPersonalNoticeSummary);

/** How much is new in the notice centre, and its newest notice. */
export const useConsumerNoticeSummary = () => useNoticeSummary(getConsumerNoticeSummary);
