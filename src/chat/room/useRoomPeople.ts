import { useLoaded } from '@/loading/useLoaded';
import { usePolling } from '@/loading/usePolling';
import { useReloads } from '@/loading/useReloads';
import { accepted } from '@/services/api/accepted';
import { type ChatRoomMerchant, getChatRoomMerchant } from '@/services/api/chat';
import { groupApi, isNoGroupOfUser } from '@/services/api/groups';
import type { ChatGroup } from '@/services/api/types';
import { peerForRoom, type RoomPeer } from '@/services/friends';

const GROUP_EVERY_MS = 10_000;
const PEER_RETRY_MS = 5000;

async function askForGroup(groupId: string): Promise<ChatGroup | null> {
  try {
    return await accepted(groupApi.detail(groupId));
  } catch (error) {
    if (isNoGroupOfUser(error)) return null;
    throw error; // the group that is shown stays
  }
}

/**
 * The group behind a room, with its members; null until the first answer. Whoever opened the room may name
 * another room's group: that counts as none. Before the answer, or without one, `isOfRoom` decides.
 */
export function useGroupDetail(
  groupId: string | undefined,
  { roomId, isOfRoom }: { roomId: string; isOfRoom: boolean },
) {
  const { answer } = usePolling(
    () => (groupId && roomId ? askForGroup(groupId) : null),
    [groupId, roomId],
    { everyMs: GROUP_EVERY_MS },
  );
  const isAnothers = answer ? answer.roomId !== roomId : !isOfRoom;
  if (isAnothers) return { groupId: undefined, group: null };
  return { groupId, group: answer ?? null };
}

export type OtherSide = {
  /** Undefined while nobody knows yet, null when the room is no friend's. */
  peer: RoomPeer | null | undefined;
  merchant: ChatRoomMerchant | null;
};

/** Who sits on the other side of a direct room. */
export function useOtherSide(roomId: string, isGroup: boolean): OtherSide {
  const isDirect = !isGroup && roomId !== '';
  const peer = useLoaded(
    async () => ({ peer: isDirect ? await peerForRoom(roomId) : null }),
    [roomId, isDirect],
  );
  // Without the friend no payment in the room can be verified.
  const everyMs = peer.phase === 'failed' ? PEER_RETRY_MS : undefined;
  useReloads(peer.reload, { onFocus: true, everyMs });
  const merchant = useLoaded(
    async () => ({ merchant: isDirect ? await accepted(getChatRoomMerchant(roomId)) : null }),
    [roomId, isDirect],
  );
  const knownPeer = peer.phase === 'ready' ? peer.data.peer : undefined;
  return {
    peer: isDirect ? knownPeer : null,
    merchant: merchant.phase === 'ready' ? merchant.data.merchant : null,
  };
}
