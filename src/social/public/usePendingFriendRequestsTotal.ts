import { useEffect, useSyncExternalStore } from 'react';

import { createLoader } from '@/loading/createLoader';
import { foreground } from '@/platform/foreground';
import { accepted } from '@/services/api';
import { getChatFriendRequests } from '@/services/api/chat';
import { subscribeFriendRequestsChanged } from '@/services/push';
import { createRuns } from '@/session';
import { createSharedWork } from '@/store/createSharedWork';
import { createStore } from '@/store/createStore';

const total = createStore(0);

const countRequests = createSharedWork(() => {
  const requests = createLoader(createRuns(), () => accepted(getChatFriendRequests('incoming')));
  const subscriptions = [
    requests.subscribe(() => {
      const now = requests.getSnapshot();
      total.set(now.phase === 'ready' ? now.data.length : 0);
    }),
    requests.start(),
    subscribeFriendRequestsChanged(requests.reload),
    foreground.subscribe((isForeground) => isForeground && requests.reload()),
  ];
  return () => {
    subscriptions.forEach((unsubscribe) => unsubscribe());
    total.set(0);
  };
});

/** How many people wait for an answer to their friend request. */
export function usePendingFriendRequestsTotal(): number {
  useEffect(countRequests, []);
  return useSyncExternalStore(total.subscribe, total.getSnapshot);
}
