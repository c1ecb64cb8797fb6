/*
 * Loads friends and merchants side by side and joins them into one directory, rebuilt only when
 * one of the answers changes.
 */
import { useMemo } from 'react';

import { useLoaded } from '@/loading/useLoaded';
import { accepted } from '@/services/api/accepted';
import { getChatRoomMerchants } from '@/services/api/chat';
import { getChatFriends } from '@/services/api/friends';

import { roomDirectory } from './listedConversations';

/** Names and pictures for the rooms. Until they are there, and without them, rooms show their own. */
export function useRoomDirectory() {
  const friends = useLoaded(() => accepted(getChatFriends()), [], { onFocus: true });
  const merchants = useLoaded(() => accepted(getChatRoomMerchants()), [], { onFocus: true });
  // Undefined is equal from one render to the next, so the memo holds while nothing is loaded. A
  // fresh empty array here would rebuild the maps on each render.
  const knownFriends = friends.phase === 'ready' ? friends.data : undefined;
  const knownMerchants = merchants.phase === 'ready' ? merchants.data : undefined;
  const directory = useMemo(
    () => roomDirectory(knownFriends ?? [], knownMerchants ?? []),
    [knownFriends, knownMerchants],
  );
  // A failed load counts as settled too, so nobody waits for names that are not coming.
  const isSettled = friends.phase !== 'loading' && merchants.phase !== 'loading';
  return {
    directory,
    isSettled,
    reload: () => Promise.all([friends.reload(), merchants.reload()]),
  };
}
