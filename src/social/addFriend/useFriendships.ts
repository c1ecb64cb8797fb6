import { useState } from 'react';

import { useAction } from '@/loading/useAction';
import { openRoute } from '@/platform/navigation';
import { getChatFriends, rejectChatFriendRequest } from '@/services/api';
import { dataOf } from '@/services/api/dataOf';
import type { ChatUserSearchResult, FriendshipStatus } from '@/services/api/types';
import { chatDisplayName } from '@/services/friends';

import { acceptFriend } from '../changePeople';
import type { usePeopleDialog } from '../usePeopleDialog';

/** How the user stands with people, as far as this page has changed it itself. */
export function useFriendships({ sayFailed, offerChat }: ReturnType<typeof usePeopleDialog>) {
  const [changed, setChanged] = useState<ReadonlyMap<string, FriendshipStatus>>(new Map());
  const answering = useAction();
  const [answered, setAnswered] = useState<string | null>(null);

  const setStatus = (userId: string, status: FriendshipStatus) =>
    setChanged((current) => new Map(current).set(userId, status));

  function answer<T>(
    { id, friendshipId }: ChatUserSearchResult,
    ask: (friendshipId: string) => Promise<T>,
    onDone: (result: T) => void,
  ) {
    if (!friendshipId || answering.isBusy) return;
    setAnswered(id);
    void answering.run(() => ask(friendshipId), onDone, sayFailed);
  }

  return {
    /** Holds over what later searches say, which may be older. */
    statusOf: ({ id, friendshipStatus }: ChatUserSearchResult) =>
      changed.get(id) ?? friendshipStatus,
    setStatus,
    isAnswering: ({ id }: ChatUserSearchResult) => answering.isBusy && answered === id,

    accept: (user: ChatUserSearchResult) =>
      answer(
        user,
        (friendshipId) => dataOf(acceptFriend(friendshipId)),
        (data) => {
          setStatus(user.id, 'ACCEPTED');
          if (data?.roomId) offerChat(data.roomId, chatDisplayName(user));
        },
      ),
    decline: (user: ChatUserSearchResult) =>
      answer(
        user,
        (friendshipId) => dataOf(rejectChatFriendRequest(friendshipId)),
        () => setStatus(user.id, 'NONE'),
      ),
  };
}

export type Friendships = ReturnType<typeof useFriendships>;

/** Opens the room with a friend; does nothing while the server has none. */
export async function openChatWith(user: ChatUserSearchResult) {
  const friends = await dataOf(getChatFriends()).catch(() => []); // the button can be pressed again
  const friend = friends?.find(
    ({ roomId, user: { id, username } }) =>
      roomId && (id === user.id || (user.username && username === user.username)),
  );
  if (friend?.roomId) openRoute('/chatx', { roomId: friend.roomId, title: chatDisplayName(user) });
}
