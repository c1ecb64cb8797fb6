import { refuse } from '../http/refuse';
import { type Content, indexFrom, type LogEntry, type RoomEvent } from './events';
import { moveReceipt } from './receipts';
import { addEvent, findRoom, joinedMember } from './rooms';
import type { ServerState } from './serverState';
import { ensureUser } from './users';

export type NewMessage = {
  roomId: string;
  sender: string;
  content: Content;
  type?: string;
  /** The same id from the same sender in the same room is the same message. */
  transactionId?: string;
  /** In milliseconds; now when missing. */
  sentAt?: number;
};

/** Posts a message once, and counts the room as read by its sender. */
export function postMessage(state: ServerState, message: NewMessage): string {
  const { roomId, sender, content, type = 'm.room.message', transactionId, sentAt } = message;
  const room = findRoom(state, roomId);
  joinedMember(room, sender);
  const { sentEventIds } = ensureUser(state, sender);
  const sentKey = `${roomId} ${transactionId}`;
  const sentBefore = transactionId === undefined ? undefined : sentEventIds.get(sentKey);
  if (sentBefore) return sentBefore;

  const entry = addEvent(state, room, { type, sender, content, transactionId, sentAt });
  const { event_id: eventId } = entry.event;
  if (transactionId !== undefined) sentEventIds.set(sentKey, eventId);
  moveReceipt(state, room, { userId: sender, entry });
  return eventId;
}

/** The place in a room's log before an entry, as clients hand it back to page on. */
export const pageToken = ({ position }: LogEntry) => `t${position}`;

function positionOf(token: string) {
  const [, digits] = /^t(\d+)$/.exec(token) ?? refuse(400, 'Unknown page', 'M_INVALID_PARAM');
  return Number(digits);
}

export type PageRequest = { userId: string; from?: string; limit: number };
export type MessagePage = { start: string; chunk: RoomEvent[]; end?: string };

/** A page of a room's events, newest first. The last page has no `end`. */
export function readPage(
  state: ServerState,
  roomId: string,
  { userId, from, limit }: PageRequest,
): MessagePage {
  const room = findRoom(state, roomId);
  const { readsFrom } = joinedMember(room, userId);
  const { log } = room;
  const end = from === undefined ? log.length : indexFrom(log, positionOf(from));
  const oldest = indexFrom(log, readsFrom);
  const start = Math.max(oldest, end - limit);
  return {
    start: from ?? `t${state.position + 1}`,
    chunk: log
      .slice(start, end)
      .reverse()
      .map(({ event }) => event),
    ...(start > oldest && { end: pageToken(log[start]!) }),
  };
}
