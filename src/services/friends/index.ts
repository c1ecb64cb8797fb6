/*
 * Creates the block list and the lookup of room peers that the app shares, and empties both on
 * logout and on a change of server.
 */
import { subscribeServerEnvironment } from '@/environment';
import { getChatFriends } from '@/services/api/friends';
import { getBlockedList } from '@/services/api/moderation';
import { registerLogoutHook } from '@/session';

import { createBlockList } from './createBlockList';
import { createRoomPeers } from './createRoomPeers';

export { chatDisplayHandle, chatDisplayName, namedFriend } from './chatDisplayName';
export type { RoomPeer } from './createRoomPeers';

export const blockList = createBlockList(getBlockedList);
export const { blockedRoomsReady, blockedAtForRoom, clearBlockedRoomsCache } = blockList;

export const { peerForRoom, friendRemarks, clearPeerRoomCache } = createRoomPeers(() =>
  getChatFriends(),
);

/**
 * Forgetting, not expiring: an expired list goes on counting until a newer one arrives, which here
 * would belong to another account or server.
 */
function forgetPeople() {
  blockList.forgetBlocks();
  clearPeerRoomCache();
}
registerLogoutHook(forgetPeople);
subscribeServerEnvironment(forgetPeople);
