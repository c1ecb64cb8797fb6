import { accepted } from '@/services/api/accepted';
import {
  acceptChatFriendRequest,
  deleteChatFriend,
  deleteChatFriends,
  sendChatFriendRequest,
} from '@/services/api/chat';
import { blockUser, unblockUser } from '@/services/api/ledger';
import type { FriendRequestSource, FriendshipStatus } from '@/services/api/types';
import { clearBlockedRoomsCache, clearPeerRoomCache } from '@/services/friends';

// Whoever changes friendships and blocks does it here: the chat remembers both for a while, and has to
// look again. Without an answer as well, for the server may have done it all the same.

/** Gives how the two stand now: the server brings an earlier friendship back at once. */
export async function askToBeFriends(
  userReference: string,
  request: { message?: string; source: FriendRequestSource },
): Promise<FriendshipStatus> {
  const sending = sendChatFriendRequest(userReference, request).finally(clearPeerRoomCache);
  const data = await accepted(sending);
  return data?.status === 'ACCEPTED' ? 'ACCEPTED' : 'PENDING_OUTGOING';
}

export const acceptFriend = (friendshipId: string) =>
  acceptChatFriendRequest(friendshipId).finally(clearPeerRoomCache);

export const endFriendship = (friendshipId: string) =>
  deleteChatFriend(friendshipId).finally(clearPeerRoomCache);

export const endFriendships = (friendshipIds: string[]) =>
  deleteChatFriends(friendshipIds).finally(clearPeerRoomCache);

export const block = (userId: string) => blockUser(userId, 'user').finally(clearBlockedRoomsCache);

export const unblock = (userId: string) => unblockUser(userId).finally(clearBlockedRoomsCache);
