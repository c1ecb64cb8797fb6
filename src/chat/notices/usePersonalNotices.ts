import { useIsFocused } from 'expo-router';
import { useCallback, useEffect, useEffectEvent, useState } from 'react';

import { usePages } from '@/loading/usePages';
import { accepted } from '@/services/api/accepted';
import { listConsumerNotices } from '@/services/api/notices';
import type { ConsumerNotice } from '@/services/api/types';
import { readAllConsumerNotices, readConsumerNotices } from '@/services/notices';
import { accountScreenStore, createFinancialRuns, type FinancialSession } from '@/session';

const idOf = ({ id }: ConsumerNotice) => id;

/** The notices of the account, and what marks them read. */
export function usePersonalNotices() {
  const pages = usePages<ConsumerNotice>(
    (cursor, session) => accepted(listConsumerNotices(cursor, session)),
    [],
    { idOf, isFinancial: true },
  );
  const { refresh, update } = pages;

  const isFocused = useIsFocused();
  const loadIfEmpty = useEffectEvent(() => {
    const hasNothing =
      pages.phase === 'ready' ? pages.items.length === 0 : pages.phase === 'failed';
    if (hasNothing) void refresh();
  });
  useEffect(() => {
    if (isFocused) loadIfEmpty();
  }, [isFocused]);

  /** Marks them at the server, then on the page. Without an answer they stay unread. */
  const markRead = useCallback(
    async (
      tellServer: (session: FinancialSession) => Promise<void>,
      isMeant: (notice: ConsumerNotice) => boolean,
    ) => {
      const screens = accountScreenStore.getSnapshot();
      const run = await createFinancialRuns().begin();
      if (!run.owner || !accountScreenStore.isCurrent(screens)) return; // pressed for another account
      try {
        await tellServer(run.owner);
      } catch {
        return; // the dots say it
      }
      if (!(await run.isCurrent())) return;
      const readAt = new Date().toISOString();
      update((notices) =>
        notices.map((notice) =>
          !notice.readAt && isMeant(notice) ? { ...notice, readAt } : notice,
        ),
      );
    },
    [update],
  );

  const read = useCallback(
    async ({ id, readAt }: ConsumerNotice) => {
      if (readAt) return;
      await markRead(
        (session) => readConsumerNotices([id], session),
        (notice) => notice.id === id,
      );
    },
    [markRead],
  );

  const [isReadingAll, setReadingAll] = useState(false);
  async function readAll() {
    setReadingAll(true);
    await markRead(readAllConsumerNotices, () => true);
    setReadingAll(false);
  }

  return { pages, read, readAll, isReadingAll };
}
