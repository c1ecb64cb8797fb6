import { useEffect, useState } from 'react';

import { foreground } from '@/platform/foreground';
import { getChatFriendRequests } from '@/services/api/chat';
import { subscribeClientReset } from '@/services/matrix';
import { subscribeFriendRequestsChanged } from '@/services/push';
import { useRuns } from '@/session';

/** How many people wait for an answer to their friend request. */
export function usePendingFriendRequestsTotal(): number {
  const [total, setTotal] = useState(0);
  const runs = useRuns();

  useEffect(() => {
    const count = async () => {
      const run = await runs.begin();
      if (!run.owner) return;
      const { code, data } = await getChatFriendRequests('incoming');
      if (code === 0 && Array.isArray(data) && (await run.isCurrent())) setTotal(data.length);
    };
    const refresh = () => {
      count().catch(() => {
        // The last number stays until the next try.
      });
    };
    refresh();
    const subscriptions = [
      subscribeFriendRequestsChanged(refresh),
      foreground.subscribe((isForeground) => isForeground && refresh()),
      subscribeClientReset(() => {
        setTotal(0);
        refresh();
      }),
    ];
    return () => subscriptions.forEach((unsubscribe) => unsubscribe());
  }, [runs]);

  return total;
}
