/*
 * Keeps one shared count of incoming friend requests and hands it to whichever components use the
 * hook. The hook starts the shared work after the first screen and reads the store; the loader
 * writes to that store, and asks again on a return to the foreground, on a change of requests and
 * on a client reset.
 */
import { useEffect, useSyncExternalStore } from 'react';

import { createLoader } from '@/loading/createLoader';
import { startAfterFirstScreen } from '@/loading/firstScreen';
import { foreground } from '@/platform/foreground';
import { accepted } from '@/services/api/accepted';
import { getChatFriendRequests } from '@/services/api/friends';
import { subscribeClientReset } from '@/services/matrix';
import { subscribeFriendRequestsChanged } from '@/services/push';
import { createRuns } from '@/session';
import { createSharedWork } from '@/store/createSharedWork';
import { createStore } from '@/store/createStore';

const total = createStore(0);

const countRequests = createSharedWork(() => {
  const requests = createLoader(createRuns(), () => accepted(getChatFriendRequests('incoming')));
  // Filled from top to bottom, so the listener is in place before `start` can bring a result.
  const subscriptions = [
    requests.subscribe(() => {
      const shown = requests.getSnapshot();
      // Three loaded requests give 3; while loading or after a failed load it is 0.
      total.set(shown.phase === 'ready' ? shown.data.length : 0);
    }),
    requests.start(),
    foreground.subscribe((isForeground) => {
      if (isForeground) void requests.reload();
    }),
    subscribeFriendRequestsChanged(requests.reload),
    subscribeClientReset(() => {
      // Emptied first, so the count from before the reset does not stand while the new answer is
      // on its way.
      requests.update(() => []);
      void requests.reload();
    }),
  ];
  return () => {
    subscriptions.forEach((unsubscribe) => unsubscribe());
    // Comes after unsubscribing, so the loader cannot put an old count back.
    total.set(0);
  };
});

/** How many people wait for an answer to their friend request; counted once for all who show it. */
export function usePendingFriendRequestsTotal(): number {
  useEffect(() => startAfterFirstScreen(countRequests), []);
  return useSyncExternalStore(total.subscribe, total.getSnapshot);
}
