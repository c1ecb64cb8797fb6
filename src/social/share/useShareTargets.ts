/*
 * Loads whom content can be sent to and returns the groups and the ordered friends, along with a
 * way to load them again. Groups and friends load independently, so a failure of one leaves the
 * other usable. Once the friends are there, a second load asks the chat when each room was last
 * active, and the list is sorted again with the answer. Until then, or if that fails, the order
 * rests on recent shares and the server's list.
 */
import { useMemo } from 'react';

import { useLoaded } from '@/loading/useLoaded';
import { accepted } from '@/services/api/accepted';
import { getChatFriends } from '@/services/api/friends';
import { groupApi } from '@/services/api/groups';
import { listOf } from '@/services/api/listOf';
import type { ChatGroup } from '@/services/api/types';
import { getMatrixClient, shareConversationActivity } from '@/services/matrix';
import { authStore } from '@/session';

import { isReachable, orderFriends, type ReachableFriend } from './orderFriends';
import { readRecents, recentRoomsKey } from './recentRooms';

export type OpenGroup = ChatGroup & { roomId: string };

const isOpenGroup = (group: ChatGroup): group is OpenGroup =>
  group.membership === 'JOINED' && group.status === 'ACTIVE' && Boolean(group.roomId);

async function loadGroups() {
  const { enabled } = await accepted(groupApi.capabilities());
  // Where groups are turned off the list isn't requested at all. Groups the user hasn't joined,
  // inactive ones and those without a room are dropped, since nothing could be sent there.
  return enabled ? (await listOf(groupApi.list())).filter(isOpenGroup) : [];
}

async function loadFriends(apiBaseUrl: string) {
  const user = await authStore.getAuthUser();
  // Throwing makes this a failed load; an empty list would look like a user without friends.
  if (!user?.id) throw new Error('Nobody is signed in');
  const recentsKey = recentRoomsKey(apiBaseUrl, user.id);
  // `readRecents` turns its own errors into an empty list, so a damaged store can't keep the
  // friends from loading.
  const [recentRooms, friends] = await Promise.all([
    readRecents(recentsKey),
    listOf(getChatFriends()),
  ]);
  return { recentsKey, recentRooms, friends: friends.filter(isReachable) };
}

async function loadActivity(friends: readonly ReachableFriend[]) {
  if (friends.length === 0) return new Map<string, number>();
  const client = await getMatrixClient();
  const roomIds = friends.map(({ roomId }) => roomId);
  return shareConversationActivity(roomIds, { client, isCurrent: () => true });
}

const nobody: ReachableFriend[] = [];
/**
 * One instance for all renders: a new Map each time would change the memo's dependency and sort
 * the friends again on every render.
 */
const nothing: ReadonlyMap<string, number> = new Map();

/** Whom something can be sent to. Groups that can't be read are simply not offered. */
export function useShareTargets() {
  const groups = useLoaded(loadGroups, []);
  const known = useLoaded((_, { environment }) => loadFriends(environment.baseUrl), []);
  const people = known.phase === 'ready' ? known.data : undefined;
  // The friends are there before the chat; it only has its say about their order.
  const chat = useLoaded(() => loadActivity(people?.friends ?? nobody), [people]);
  const activity = chat.phase === 'ready' ? chat.data : nothing;

  const friends = useMemo(
    () => people && orderFriends(people.friends, people.recentRooms, activity),
    [people, activity],
  );
  return {
    groups: groups.phase === 'ready' ? groups.data : [],
    /** Missing until they are there. */
    friends,
    haveFriendsFailed: known.phase === 'failed',
    /** Where the rooms of the latest friends are remembered; known once the friends are. */
    recentsKey: people?.recentsKey,
    async reload() {
      // The activity isn't named here because its load depends on `people` and follows when that
      // changes.
      await Promise.all([groups.reload(), known.reload()]);
    },
  };
}

export type ShareTargets = ReturnType<typeof useShareTargets>;
