import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect, useRef, useState } from 'react';

import type { WalletTransaction } from '@/services/api/types';
import { acknowledgePersonalActivity, readPersonalWalletNotices } from '@/services/notices';
import { authStore } from '@/session';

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
      const acknowledge = async () => {
        const session = await authStore.prepareFinancialSession();
        if (!session || !isActive) return;
        await acknowledgePersonalActivity(session, {
          isActive: () => isActive,
          onRead: (ids) => setNewInThisVisit(withAll(ids)),
        });
      };
      acknowledge().catch(() => {
        // They stay unread, and the next visit tries again.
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
    try {
      const session = await authStore.prepareFinancialSession();
      if (!session || !isHere.current) return;
      await readPersonalWalletNotices(ids, session);
      if (!(await authStore.isCurrentFinancialSession(session))) return;
      setSeenHere(withAll(ids));
      setNewInThisVisit(withAll(ids));
    } catch {
      // They are tried again when their rows come into view again.
    } finally {
      ids.forEach((id) => underWay.current.delete(id));
    }
  }

  function isNew({ notice }: WalletTransaction): boolean {
    if (!notice || !isPersonal) return false;
    return newInThisVisit.has(notice.id) || (!notice.readAt && !seenHere.has(notice.id));
  }

  return { readVisible, isNew };
}
