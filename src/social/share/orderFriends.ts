import type { ChatFriend } from '@/services/api/types';

/** A friend that something can be sent to. */
export type ReachableFriend = ChatFriend & { roomId: string };

export const isReachable = (friend: ChatFriend): friend is ReachableFriend =>
  Boolean(friend.roomId);

/**
 * Those first whom the user shared something with last, then those they talked to last, and the rest as the
 * server lists them.
 */
export function orderFriends(
  friends: readonly ReachableFriend[],
  recentRooms: readonly string[],
  activity: ReadonlyMap<string, number>,
): ReachableFriend[] {
  const rankOf = ({ roomId }: ReachableFriend) => {
    const rank = recentRooms.indexOf(roomId);
    return rank < 0 ? recentRooms.length : rank;
  };
  const lastAt = ({ roomId }: ReachableFriend) => activity.get(roomId) ?? 0;
  return [...friends].sort((a, b) => rankOf(a) - rankOf(b) || lastAt(b) - lastAt(a));
}
