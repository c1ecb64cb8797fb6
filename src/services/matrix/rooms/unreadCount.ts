import type { IPushRules, Room } from 'matrix-js-sdk';

import type { BlockList } from '@/services/friends/createBlockList';

import { hasOlderEvents } from './pageBack';
import { hasReadMarker, readUpTo } from './readMarkers';
import { groupIdOf, isGroupRoom, isMessage, loadedEvents } from '../roomEvents';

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

/** Null while the place up to which the user has read isn't loaded. */
function countLoaded(room: Room, myUserId: string, blocks: BlockList): number | null {
  const boundary = readUpTo(room, myUserId);
  const start = joinedAt(room, myUserId);
  const isGroup = isGroupRoom(room);
  const events = loadedEvents(room);
  let count = 0;
  for (let at = events.length - 1; at >= 0; at -= 1) {
    const event = events[at]!;
    const sender = event.getSender() ?? '';
    if (event.getId() === boundary || event.getTs() < start) return count;
    if (!isMessage(event) || sender === myUserId) continue;
    if (!isGroup || !blocks.wasBlocked(sender, event.getTs())) count += 1;
  }
  return hasOlderEvents(room) ? null : count;
}

/** The server counts blocked people, too. */
const hasBlockedPeople = (room: Room, blocks: BlockList) =>
  groupIdOf(room) !== undefined && blocks.hasBlockedPeople();

/** Unread messages of a room that is neither muted nor blocked. */
export function unreadCount(room: Room, myUserId: string, blocks: BlockList): number {
  const onServer = room.getUnreadNotificationCount();
  // The server hears later than we do what was read here.
  const knowsBetter = hasReadMarker(room) || hasBlockedPeople(room, blocks);
  if (!knowsBetter && onServer > 0) return onServer;
  return countLoaded(room, myUserId, blocks) ?? onServer;
}

/** Whether only older events can tell how many messages are unread. */
export const needsHistoryToCount = (room: Room, myUserId: string, blocks: BlockList): boolean =>
  room.getUnreadNotificationCount() > 0 &&
  hasBlockedPeople(room, blocks) &&
  countLoaded(room, myUserId, blocks) === null;
