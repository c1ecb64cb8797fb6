import { refuse } from '../http/refuse';
import { type Content, indexFrom, type LogEntry, type RoomEvent } from './events';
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

/** Posts a message once. That alone doesn't mark the room as read by its sender. */
export function postMessage(state: ServerState, message: NewMessage): string {
  const { roomId, sender, content, type = 'm.room.message', transactionId, sentAt } = message;
  const room = findRoom(state, roomId);
  joinedMember(room, sender);
  const { sentEventIds, accessToken } = ensureUser(state, sender);
  const sentKey = `${accessToken} ${roomId} ${transactionId}`;
  const sentBefore = transactionId === undefined ? undefined : sentEventIds.get(sentKey);
  if (sentBefore) return sentBefore;

  const entry = addEvent(state, room, { type, sender, content, transactionId, sentAt });
  const { event_id: eventId } = entry.event;
  if (transactionId !== undefined) sentEventIds.set(sentKey, eventId);
  return eventId;
}

/** Takes a message back: from now on nobody reads what it said. */
export function takeBack(
  state: ServerState,
  { roomId, eventId, by }: { roomId: string; eventId: string; by: string },
) {
  const room = findRoom(state, roomId);
  const entry = room.entries.get(eventId) ?? refuse(404, 'Unknown event', 'M_NOT_FOUND');
  const { event: redaction } = addEvent(state, room, {
    type: 'm.room.redaction',
    sender: by,
    content: {},
    redacts: eventId,
  });
  entry.event = { ...entry.event, content: {}, unsigned: { redacted_because: redaction } };
}

/** The place in a room's log before an entry, as clients hand it back to page on. */
export const pageToken = ({ position }: LogEntry) => `t${position}`;

function positionOf(token: string) {
  const [, digits] = /^t(\d+)$/.exec(token) ?? refuse(400, 'Unknown page', 'M_INVALID_PARAM');
  return Number(digits);
}

type PageRequest = {
  userId: string;
  from?: string;
  limit: number;
  /** Only events of these people and kinds. */
  filter?: { senders?: string[]; types?: string[] };
};
type MessagePage = { start: string; chunk: RoomEvent[]; end?: string };

/** A page of a room's events, newest first. The last page has no `end`. */
export function readPage(
  state: ServerState,
  roomId: string,
  { userId, from, limit, filter: { senders, types } = {} }: PageRequest,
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
      .map(({ event }) => event)
      .filter(({ sender }) => senders?.includes(sender) ?? true)
      .filter(({ type }) => types?.includes(type) ?? true),
    ...(start > oldest && { end: pageToken(log[start]!) }),
  };
}
