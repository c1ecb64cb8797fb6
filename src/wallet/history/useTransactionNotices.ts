import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect, useRef, useState } from 'react';

import { answerOf } from '@/loading/answerOf';
import type { WalletTransaction } from '@/services/api/types';
import { acknowledgePersonalActivity, readPersonalWalletNotices } from '@/services/notices';
import { createFinancialRuns } from '@/session';

const NONE: ReadonlySet<string> = new Set();
const withAll = (ids: readonly string[]) => (set: ReadonlySet<string>) => new Set([...set, ...ids]);

/**
 * Marks the notices of the personal wallet read: all of them when the page opens, and those of rows
 * that come into view. What was new stays marked as new until the person leaves the page.
 */
export function useTransactionNotices(isPersonal: boolean) {
  const [seenHere, setSeenHere] = useState(NONE);
  const [newInThisVisit, setNewInThisVisit] = useState(NONE);
  const underWay = useRef(new Set<string>());
  // The page goes away with its account: a session that comes later is somebody else's.
  const isHere = useRef(false);
  useEffect(() => {
    isHere.current = true;
    return () => {
      isHere.current = false;
    };
  }, []);

  useFocusEffect(
    useCallback(() => {
      if (!isPersonal) return;
      let isActive = true;
      // Whatever fails stays unread, and the next visit tries again.
      void answerOf(createFinancialRuns(), async (session) => {
        await acknowledgePersonalActivity(session, {
          isActive: () => isActive,
          onRead: (ids) => setNewInThisVisit(withAll(ids)),
        });
      });
      return () => {
        isActive = false;
        setNewInThisVisit(NONE);
      };
    }, [isPersonal]),
  );

  async function readVisible(transactions: readonly WalletTransaction[]) {
    if (!isPersonal) return;
    const ids = transactions.flatMap(({ notice }) =>
      notice && !notice.readAt && !seenHere.has(notice.id) && !underWay.current.has(notice.id)
        ? [notice.id]
        : [],
    );
    if (ids.length === 0) return;
    ids.forEach((id) => underWay.current.add(id));
    const reading = await answerOf(createFinancialRuns(), async (session) => {
      if (isHere.current) await readPersonalWalletNotices(ids, session);
    });
    ids.forEach((id) => underWay.current.delete(id));
    // Those that failed are tried again when their rows come into view again.
    if (!isHere.current || !reading || 'error' in reading) return;
    setSeenHere(withAll(ids));
    setNewInThisVisit(withAll(ids));
  }

  function isNew({ notice }: WalletTransaction): boolean {
    if (!notice || !isPersonal) return false;
    return newInThisVisit.has(notice.id) || (!notice.readAt && !seenHere.has(notice.id));
  }

  return { readVisible, isNew };
}
