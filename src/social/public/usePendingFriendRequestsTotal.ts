import { useEffect } from 'react';

import { useLoaded } from '@/loading/useLoaded';
import { accepted } from '@/services/api';
import { getChatFriendRequests } from '@/services/api/chat';
import { subscribeClientReset } from '@/services/matrix';
import { subscribeFriendRequestsChanged } from '@/services/push';

/** How many people wait for an answer to their friend request. */
export function usePendingFriendRequestsTotal(): number {
  const requests = useLoaded(() => accepted(getChatFriendRequests('incoming')), [], {
    onForeground: true,
  });
  const { reload, update } = requests;

  useEffect(() => {
    const subscriptions = [
      subscribeFriendRequestsChanged(reload),
      subscribeClientReset(() => {
        update(() => []);
        void reload();
      }),
    ];
    return () => subscriptions.forEach((unsubscribe) => unsubscribe());
  }, [reload, update]);

  return requests.phase === 'ready' ? requests.data.length : 0;
}
