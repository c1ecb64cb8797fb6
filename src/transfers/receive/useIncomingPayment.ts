/*
 * Ties an incoming watch to the screen's life: it polls while the screen has focus and there is an
 * address, and the component renders again when the announced payment changes.
 */
import { useIsFocused } from 'expo-router';
import { useEffect, useSyncExternalStore } from 'react';

import { useRemade } from '@/loading/useRemade';
import { accepted } from '@/services/api/accepted';
import { getUserTransactions } from '@/services/api/transactions';
import type { AuthContext } from '@/services/api/types';

import { createIncomingWatch } from './createIncomingWatch';

/** The newest payment into a wallet that arrived since the page was opened for it. */
export function useIncomingPayment(wallet: AuthContext | undefined) {
  const isFocused = useIsFocused();
  const { contextId, walletAddress = '' } = wallet ?? {};
  const watch = useRemade(
    () =>
      createIncomingWatch(walletAddress, async () => {
        const newest = getUserTransactions({ page: 1, pageSize: 5 }, { contextId });
        return (await accepted(newest)).items;
      }),
    [contextId, walletAddress],
  );
  const isWatching = isFocused && walletAddress !== '';
  // The cleanup is the stop function from start. Losing focus stops polling but keeps the watch
  // and its known ids, so payments made meanwhile are announced on return.
  useEffect(() => (isWatching ? watch.start() : undefined), [watch, isWatching]);
  const payment = useSyncExternalStore(watch.subscribe, watch.getSnapshot);
  return { payment, dismiss: watch.dismiss };
}
