import { useIsFocused } from 'expo-router';
import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';

import { usePages } from '@/loading/usePages';
import { accepted, listConsumerNotices } from '@/services/api';
import type { ConsumerNotice } from '@/services/api/types';
import { readAllConsumerNotices, readConsumerNotices } from '@/services/notices';
import { authStore, type FinancialSession } from '@/session';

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

  // The page goes away with its account: a session that comes later is somebody else's.
  const isHere = useRef(false);
  useEffect(() => {
    isHere.current = true;
    return () => {
      isHere.current = false;
    };
  }, []);

  /** Marks them at the server, then on the page. Without an answer they stay unread. */
  const markRead = useCallback(
    async (
      tellServer: (session: FinancialSession) => Promise<void>,
      isMeant: (notice: ConsumerNotice) => boolean,
    ) => {
      const session = await authStore.prepareFinancialSession();
      if (!session || !isHere.current) return;
      try {
        await tellServer(session);
      } catch {
        return; // the dots say it
      }
      if (!(await authStore.isCurrentFinancialSession(session))) return;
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
