import { refuse } from '../http/refuse';
import { indexFrom, isMessage, type LogEntry } from './events';
import { findRoom, joinedMember, type Marker, presentMembers, type Room } from './rooms';
import type { ServerState } from './serverState';

const isAhead = (entry: LogEntry, marker: Marker | undefined) =>
  !marker || marker.entry.position < entry.position;

/** Marks the room as read up to an entry. A receipt never moves back. */
function moveReceipt(
  state: ServerState,
  room: Room,
  { userId, entry }: { userId: string; entry: LogEntry },
) {
  const member = joinedMember(room, userId);
  if (!isAhead(entry, member.receipt)) return;
  const changedAt = state.advance(presentMembers(room));
  member.receipt = { entry, setAt: state.now(), changedAt };
  room.changedAt = changedAt;
}

export function markAllRead(state: ServerState, room: Room, userId: string) {
  const entry = room.log.at(-1);
  if (entry) moveReceipt(state, room, { userId, entry });
}

type ReadMarkers = { 'm.read'?: string; 'm.fully_read'?: string };

/** Moves both markers, or neither when one names an event that the room doesn't have. */
export function setReadMarkers(
  state: ServerState,
  roomId: string,
  { userId, markers }: { userId: string; markers: ReadMarkers },
) {
  const room = findRoom(state, roomId);
  const member = joinedMember(room, userId);
  const entryOf = (eventId: string | undefined) =>
    eventId === undefined
      ? undefined
      : (room.entries.get(eventId) ?? refuse(404, 'Unknown event', 'M_NOT_FOUND'));
  const read = entryOf(markers['m.read']);
  const fullyRead = entryOf(markers['m.fully_read']);

  if (read) moveReceipt(state, room, { userId, entry: read });
  if (fullyRead && isAhead(fullyRead, member.fullyRead)) {
    const changedAt = state.advance([userId]);
    member.fullyRead = { entry: fullyRead, setAt: state.now(), changedAt };
    member.changedAt = changedAt;
  }
}

/**
 * What others said after the own receipt, or since the invitation while there is none; 0 in muted rooms.
 */
export function unreadCount(state: ServerState, userId: string, room: Room) {
  const member = room.members.get(userId);
  if (member?.membership !== 'join') return 0;
  if (state.users.get(userId)?.mutedRoomIds.includes(room.id)) return 0;
  const readUpTo = Math.max(member.receipt?.entry.position ?? 0, member.unreadFrom);
  return room.log
    .slice(indexFrom(room.log, readUpTo + 1))
    .filter((entry) => isMessage(entry) && entry.event.sender !== userId).length;
}

/** The receipts that were set after a position, by event and reader. */
export function receiptsSince(room: Room, since: number) {
  const content: Record<string, { 'm.read': Record<string, { ts: number }> }> = {};
  for (const [userId, { receipt }] of room.members) {
    if (!receipt || receipt.changedAt <= since) continue;
    const readers = (content[receipt.entry.event.event_id] ??= { 'm.read': {} });
    readers['m.read'][userId] = { ts: receipt.setAt };
  }
  return Object.keys(content).length > 0 ? [{ type: 'm.receipt', content }] : [];
}
