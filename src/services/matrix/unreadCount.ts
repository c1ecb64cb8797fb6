import type { IPushRules, Room } from 'matrix-js-sdk';

import type { BlockList } from '@/services/friends/createBlockList';

import { hasReadMarker, readUpTo } from './readMarkers';
import { groupIdOf, isGroupRoom, isMessage, loadedEvents } from './roomEvents';

/** The app server mutes groups by rules of its own name; people may mute a room in other clients. */
export function isRoomMuted(rules: IPushRules | undefined, roomId: string): boolean {
  const { room = [], underride = [] } = rules?.global ?? {};
  return [
    ...room.filter(({ rule_id }) => rule_id === roomId),
    ...underride.filter(({ rule_id }) => rule_id === `tavrin_group_${roomId}`),
  ].some(({ enabled, actions }) => enabled && !actions.some((action) => action === 'notify'));
}

/** When the user came into the room; 0 when only their name or picture changed since. */
function joinedAt(room: Room, myUserId: string): number {
  const own = room.getMember(myUserId)?.events.member;
  return own && own.getPrevContent().membership !== 'join' ? own.getTs() : 0;
}

function countLoaded(room: Room, myUserId: string, blocks: BlockList): number {
  const boundary = readUpTo(room, myUserId);
  const start = joinedAt(room, myUserId);
  const isGroup = isGroupRoom(room);
  const events = loadedEvents(room);
  let count = 0;
  for (let at = events.length - 1; at >= 0; at -= 1) {
    const event = events[at]!;
    const sender = event.getSender() ?? '';
    if (event.getId() === boundary || event.getTs() < start) break;
    if (!isMessage(event) || sender === myUserId) continue;
    if (!isGroup || !blocks.wasBlocked(sender, event.getTs())) count += 1;
  }
  return count;
}

/** Unread messages of a room that is neither muted nor blocked. */
export function unreadCount(room: Room, myUserId: string, blocks: BlockList): number {
  const onServer = room.getUnreadNotificationCount();
  // The server hears later than we do what was read here, and never whom the user has blocked.
  const knowsBetter =
    hasReadMarker(room) || (groupIdOf(room) !== undefined && blocks.hasBlockedPeople());
  return knowsBetter || onServer <= 0 ? countLoaded(room, myUserId, blocks) : onServer;
}

/** Whether messages may be unread that aren't loaded: the server counts none, nor can we. */
export function hasUnreadGap(room: Room, myUserId: string): boolean {
  if (room.getUnreadNotificationCount() > 0) return false;
  const boundary = readUpTo(room, myUserId);
  return boundary === undefined || !loadedEvents(room).some((event) => event.getId() === boundary);
}
