import { accepted } from '@/services/api/accepted';
import { isOutcomeUnknown } from '@/services/api/apiError';
import {
  acceptChatFriendRequest,
  deleteChatFriend,
  deleteChatFriends,
  getChatUserProfile,
  sendChatFriendRequest,
} from '@/services/api/friends';
import { blockUser, unblockUser } from '@/services/api/moderation';
import type { FriendRequestSource, FriendshipStatus } from '@/services/api/types';
import { clearBlockedRoomsCache, clearPeerRoomCache } from '@/services/friends';

// Whoever changes friendships and blocks does it here: the chat remembers both for a while, and has to
// look again. Without an answer as well, for the server may have done it all the same.

/** Gives how the two stand now: the server brings an earlier friendship back at once. */
export async function askToBeFriends(
  userReference: string,
  request: { message?: string; source: FriendRequestSource },
): Promise<FriendshipStatus> {
  try {
    const data = await accepted(
      sendChatFriendRequest(userReference, request).finally(clearPeerRoomCache),
    );
    return data?.status === 'ACCEPTED' ? 'ACCEPTED' : 'PENDING_OUTGOING';
  } catch (error) {
    const known = isOutcomeUnknown(error) ? await howTheyStand(userReference) : undefined;
    if (known === 'ACCEPTED' || known === 'PENDING_OUTGOING') return known;
    throw error;
  }
}

const howTheyStand = (userReference: string) =>
  accepted(getChatUserProfile(userReference)).then(
    (profile) => profile?.friendshipStatus,
    () => undefined, // nobody knows, and the failure of the request is told
  );

export const acceptFriend = (friendshipId: string) =>
  acceptChatFriendRequest(friendshipId).finally(clearPeerRoomCache);

export const endFriendship = (friendshipId: string) =>
  deleteChatFriend(friendshipId).finally(clearPeerRoomCache);

export const endFriendships = (friendshipIds: string[]) =>
  deleteChatFriends(friendshipIds).finally(clearPeerRoomCache);

export const block = (userId: string) => blockUser(userId, 'user').finally(clearBlockedRoomsCache);

export const unblock = (userId: string) => unblockUser(userId).finally(clearBlockedRoomsCache);
