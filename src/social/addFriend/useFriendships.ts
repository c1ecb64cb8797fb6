/*
 * Accepts, declines and opens chats for the people on a page, and remembers the statuses that this
 * brought about. The server's lists aren't edited: each change is kept by user id with its time,
 * and `latest` lays it over a person when they are shown.
 */
import { useState } from 'react';

import { useAction } from '@/loading/useAction';
import { useRowActions } from '@/loading/useRowActions';
import { accepted } from '@/services/api/accepted';
import { rejectChatFriendRequest } from '@/services/api/friends';
import type { ChatUserSearchResult, FriendshipStatus } from '@/services/api/types';
import { chatDisplayName } from '@/services/friends';

import { acceptFriend } from '../public/changePeople';
import { findRoomWith } from '../findRoomWith';
import type { usePeopleDialog } from '../usePeopleDialog';

type Change = { status: FriendshipStatus; at: number };

/**
 * How the user stands with people, as far as this page has changed it itself. `lookAgain` is called after
 * a failure: the server may have done it all the same.
 */
export function useFriendships(
  { sayFailed, openChat, offerChat }: ReturnType<typeof usePeopleDialog>,
  lookAgain: () => void,
) {
  const [changed, setChanged] = useState<ReadonlyMap<string, Change>>(new Map());
  // One action serves all answers, so only one runs at a time on the page; chats are opened per
  // row.
  const answering = useAction();
  const opening = useRowActions();
  const [answered, setAnswered] = useState<string | null>(null);

  // Copies the map, as React wouldn't render again for the same one changed in place.
  const setStatus = (userId: string, status: FriendshipStatus) =>
    setChanged((current) => new Map(current).set(userId, { status, at: Date.now() }));

  function answer<T>(
    { id, friendshipId }: ChatUserSearchResult,
    ask: (friendshipId: string) => Promise<T>,
    onDone: (result: T) => void,
  ) {
    // Without a `friendshipId` there is nothing to answer. A press during another answer is
    // dropped, not queued.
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
    /** Somebody as the server knew them when it was asked, or as this page has changed it since. */
    latest<User extends ChatUserSearchResult>(user: User, askedAt: number): User {
      const change = changed.get(user.id);
      // The later one wins. A change at 1200 covers an answer asked for at 1000, even if that
      // arrives at 1500; a reload asked for at 2000 counts again.
      return change && change.at >= askedAt ? { ...user, friendshipStatus: change.status } : user;
    },
    setStatus,
    // `answered` keeps its id after the answer, so it means something only while `answering` is
    // busy.
    isBusyWith: ({ id }: ChatUserSearchResult) =>
      (answering.isBusy && answered === id) || opening.busyRows.has(id),

    accept: (user: ChatUserSearchResult) =>
      answer(
        user,
        (friendshipId) => accepted(acceptFriend(friendshipId)),
        (data) => {
          // Noted first, so the row is right even when no room came back and no chat is offered.
          setStatus(user.id, 'ACCEPTED');
          if (data?.roomId) offerChat(data.roomId, chatDisplayName(user));
        },
      ),
    decline: (user: ChatUserSearchResult) =>
      answer(
        user,
        (friendshipId) => accepted(rejectChatFriendRequest(friendshipId)),
        () => setStatus(user.id, 'NONE'),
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
