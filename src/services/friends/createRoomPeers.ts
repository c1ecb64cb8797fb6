import { accepted } from '@/services/api/accepted';
import type { ApiEnvelope, ChatFriend } from '@/services/api/types';

import { createBriefMemory } from './createBriefMemory';

/** The friend on the other side of a direct room. */
export type RoomPeer = {
  userId: string;
  nickname?: string | null;
  walletAddress?: string | null;
  avatarUrl?: string | null;
};

export function createRoomPeers(
  getChatFriends: () => Promise<ApiEnvelope<ChatFriend[]>>,
  now?: () => number,
) {
  const memory = createBriefMemory(async () => (await accepted(getChatFriends())) ?? [], now);

  return {
    /** Null when the room is no friend's. Fails when the server doesn't say who the friends are. */
    async peerForRoom(roomId: string): Promise<RoomPeer | null> {
      const find = async () => (await memory.get()).find((friend) => friend.roomId === roomId);
      const remembered = memory.latest();
      let friend = await find();
      if (!friend && remembered && remembered === memory.latest()) {
        memory.forget(); // the friendship may be younger than the list
        friend = await find();
      }
      if (!friend) return null;
      const { id: userId, nickname, walletAddress, avatarUrl } = friend.user;
      return { userId, nickname, walletAddress, avatarUrl };
    },
    /** After each friendship that begins or ends. */
    clearPeerRoomCache: memory.forget,
  };
}
