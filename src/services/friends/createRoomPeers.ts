import { accepted } from '@/services/api/accepted';
import type { ApiEnvelope, ChatFriend } from '@/services/api/types';

import { createBriefMemory } from './createBriefMemory';

/** The friend on the other side of a direct room. */
export type RoomPeer = {
  userId: string;
  /** What the viewer calls them. It may be a private remark, so it is never sent. */
  name?: string | null;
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
      return { userId, name: friend.remark?.trim() || nickname, walletAddress, avatarUrl };
    },
    /** The names that the viewer has given to friends, by their user ids. Nobody else may see them. */
    async friendRemarks(): Promise<(readonly [userId: string, remark: string])[]> {
      return (await memory.get()).flatMap(({ user, remark }) => {
        const name = remark?.trim();
        return name ? [[user.id, name] as const] : [];
      });
    },
    /** After each friendship that begins or ends, and each new remark. */
    clearPeerRoomCache: memory.forget,
  };
}
