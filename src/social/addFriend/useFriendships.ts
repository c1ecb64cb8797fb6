import { useState } from 'react';

import { useAction } from '@/loading/useAction';
import { useRowActions } from '@/loading/useRowActions';
import { accepted } from '@/services/api/accepted';
import { rejectChatFriendRequest } from '@/services/api/chat';
import type { ChatUserSearchResult, FriendshipStatus } from '@/services/api/types';
import { chatDisplayName } from '@/services/friends';

import { acceptFriend } from '../public/changePeople';
import { findRoomWith } from '../findRoomWith';
import type { usePeopleDialog } from '../usePeopleDialog';

type Change = { before: FriendshipStatus; now: FriendshipStatus };

/**
 * How the user stands with people, as far as this page has changed it itself. `lookAgain` is called after
 * a failure: the server may have done it all the same.
 */
export function useFriendships(
  { sayFailed, openChat, offerChat }: ReturnType<typeof usePeopleDialog>,
  lookAgain: () => void,
) {
  const [changed, setChanged] = useState<ReadonlyMap<string, Change>>(new Map());
  const answering = useAction();
  const opening = useRowActions();
  const [answered, setAnswered] = useState<string | null>(null);

  const setStatus = (userId: string, now: FriendshipStatus, before: FriendshipStatus = 'NONE') =>
    setChanged((current) => new Map(current).set(userId, { before, now }));

  function answer<T>(
    { id, friendshipId }: ChatUserSearchResult,
    ask: (friendshipId: string) => Promise<T>,
    onDone: (result: T) => void,
  ) {
    if (!friendshipId || answering.isBusy) return;
    setAnswered(id);
    void answering.run(
      () => ask(friendshipId),
      onDone,
      () => {
        sayFailed();
        lookAgain();
      },
    );
  }

  return {
    /** A change holds until a search knows more than what was before it. */
    statusOf({ id, friendshipStatus }: ChatUserSearchResult) {
      const change = changed.get(id);
      return change?.before === friendshipStatus ? change.now : friendshipStatus;
    },
    setStatus,
    isBusyWith: ({ id }: ChatUserSearchResult) =>
      (answering.isBusy && answered === id) || opening.busyRows.has(id),

    accept: (user: ChatUserSearchResult) =>
      answer(
        user,
        (friendshipId) => accepted(acceptFriend(friendshipId)),
        (data) => {
          setStatus(user.id, 'ACCEPTED', 'PENDING_INCOMING');
          if (data?.roomId) offerChat(data.roomId, chatDisplayName(user));
        },
      ),
    decline: (user: ChatUserSearchResult) =>
      answer(
        user,
        (friendshipId) => accepted(rejectChatFriendRequest(friendshipId)),
        () => setStatus(user.id, 'NONE', 'PENDING_INCOMING'),
      ),

    openChat: (user: ChatUserSearchResult) =>
      opening.run(
        user.id,
        () => findRoomWith(user),
        (roomId) => openChat(roomId, chatDisplayName(user)),
        sayFailed,
      ),
  };
}

export type Friendships = ReturnType<typeof useFriendships>;
