import {
  acceptChatFriendRequest,
  blockUser,
  deleteChatFriend,
  deleteChatFriends,
  sendChatFriendRequest,
  unblockUser,
} from '@/services/api';
import { dataOf } from '@/services/api/dataOf';
import type { ApiEnvelope, FriendRequestSource, FriendshipStatus } from '@/services/api/types';
import { clearBlockedRoomsCache, clearPeerRoomCache } from '@/services/friends';

// Whoever changes friendships and blocks does it here: the chat remembers both for a while, and has to
// look again.

async function thenLookAgain<T>(request: Promise<ApiEnvelope<T>>, forget: () => void) {
  const answer = await request;
  if (answer.code === 0) forget();
  return answer;
}

/** Gives how the two stand now: the server brings an earlier friendship back at once. */
export async function askToBeFriends(
  userReference: string,
  request: { message?: string; source: FriendRequestSource },
): Promise<FriendshipStatus> {
  const data = await dataOf(sendChatFriendRequest(userReference, request));
  if (data?.status !== 'ACCEPTED') return 'PENDING_OUTGOING';
  clearPeerRoomCache();
  return 'ACCEPTED';
}

export const acceptFriend = (friendshipId: string) =>
  thenLookAgain(acceptChatFriendRequest(friendshipId), clearPeerRoomCache);

export const endFriendship = (friendshipId: string) =>
  thenLookAgain(deleteChatFriend(friendshipId), clearPeerRoomCache);

export const endFriendships = (friendshipIds: string[]) =>
  thenLookAgain(deleteChatFriends(friendshipIds), clearPeerRoomCache);

export const block = (userId: string) =>
  thenLookAgain(blockUser(userId, 'user'), clearBlockedRoomsCache);

export const unblock = (userId: string) =>
  thenLookAgain(unblockUser(userId), clearBlockedRoomsCache);
