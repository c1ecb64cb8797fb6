/*
 * Loads the notices page by page and marks them read, singly or all together. A mark goes to the
 * server first; only when the answer is truthy does `showAsRead` stamp the loaded notices, with
 * this device's time. Gaining focus with nothing to show loads the list again.
 */
import { useIsFocused } from 'expo-router';
import { useCallback, useEffect, useEffectEvent } from 'react';

import { useFinancialAction } from '@/loading/useAction';
import { usePages } from '@/loading/usePages';
import { useFinancialRowActions } from '@/loading/useRowActions';
import { accepted } from '@/services/api/accepted';
import { listConsumerNotices } from '@/services/api/notices';
import type { ConsumerNotice } from '@/services/api/types';
import { readAllConsumerNotices, readConsumerNotices } from '@/services/notices';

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
  // An effect event sees the newest `pages` without being a dependency. If the effect depended on
  // the phase, a failed load would start the next one for as long as the screen is in front.
  const loadIfEmpty = useEffectEvent(() => {
    // In a phase that is neither ready nor failed this is false, so focus adds no request to one
    // under way.
    const hasNothing =
      pages.phase === 'ready' ? pages.items.length === 0 : pages.phase === 'failed';
    if (hasNothing) void refresh();
  });
  useEffect(() => {
    if (isFocused) loadIfEmpty();
  }, [isFocused]);

  const { run } = useFinancialRowActions();
  const readingAll = useFinancialAction();

  /** Without an answer they stay unread: the dots say it. */
  const showAsRead = useCallback(
    (isMeant: (notice: ConsumerNotice) => boolean) => {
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
    ({ id, readAt }: ConsumerNotice) => {
      // Both kinds of press call this each time, so a notice already read must not cost a request.
      if (readAt) return;
      void run(
        id,
        ({ owner }) => readConsumerNotices([id], owner),
        (isRead) => isRead && showAsRead((notice) => notice.id === id),
        () => {},
      );
    },
    [run, showAsRead],
  );

  const readAll = () =>
    readingAll.run(
      ({ owner }) => readAllConsumerNotices(owner),
      (isRead) => isRead && showAsRead(() => true),
    );

  return { pages, read, readAll, isReadingAll: readingAll.isBusy };
}
