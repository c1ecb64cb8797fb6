import { refuse } from '../http/refuse';
import type { Content, LogEntry, RoomEvent } from './events';
import type { ServerState } from './serverState';

export type Membership = 'invite' | 'join' | 'leave';

export type Marker = { entry: LogEntry; setAt: number; changedAt: number };

export type Member = {
  membership: Membership;
  /** Position of the event that began the present membership. */
  since: number;
  /** Position of the first event that they may read. */
  readsFrom: number;
  /** Position of the event that asked them in: no message before it is unread. */
  unreadFrom: number;
  receipt?: Marker;
  fullyRead?: Marker;
  /** Position of the last change that concerns nobody else in the room. */
  changedAt: number;
};

export type Room = {
  id: string;
  /** Two people, who may come back by themselves after they left. */
  isDirect: boolean;
  /** Whether newcomers read what was said before they came. */
  history: 'shared' | 'joined';
  log: LogEntry[];
  entries: Map<string, LogEntry>;
  /** The present state events by type and state key. */
  state: Map<string, LogEntry>;
  members: Map<string, Member>;
  /** Position of the last event or receipt. */
  changedAt: number;
};

type NewEvent = {
  type: string;
  sender: string;
  content: Content;
  stateKey?: string;
  redacts?: string;
  transactionId?: string;
  sentAt?: number;
};

export const stateName = (type: string, stateKey = '') => `${type} ${stateKey}`;

export function findRoom(state: ServerState, roomId: string) {
  return state.rooms.get(roomId) ?? refuse(404, 'Unknown room', 'M_NOT_FOUND');
}

/** The membership of somebody who is in the room now. */
export function joinedMember(room: Room, userId: string) {
  const member = room.members.get(userId);
  return member?.membership === 'join'
    ? member
    : refuse(403, `${userId} is not in the room`, 'M_FORBIDDEN');
}

export const joinedIds = (room: Room) =>
  [...room.members].filter(([, { membership }]) => membership === 'join').map(([id]) => id);
export const presentMembers = (room: Room) =>
  [...room.members].filter(([, { membership }]) => membership !== 'leave').map(([id]) => id);

function replacedBy(room: Room, { type, stateKey }: NewEvent): RoomEvent['unsigned'] {
  if (stateKey === undefined) return undefined;
  const previous = room.state.get(stateName(type, stateKey))?.event;
  return previous && { prev_content: previous.content, prev_sender: previous.sender };
}

/** What people say may hold anything, as long as the whole event stays below this. */
const LARGEST_EVENT_BYTES = 65_536;

/** Writes an event into the room's log; tells everybody in the room, and whom it lets in or out. */
export function addEvent(state: ServerState, room: Room, added: NewEvent): LogEntry {
  const { type, sender, content, stateKey, redacts, transactionId, sentAt } = added;
  if (Buffer.byteLength(JSON.stringify(added)) > LARGEST_EVENT_BYTES) {
    refuse(413, 'The event is too large', 'M_TOO_LARGE');
  }
  const isMembership = type === 'm.room.member' && stateKey !== undefined;
  const hearers = presentMembers(room);
  const position = state.advance(isMembership ? new Set(hearers).add(stateKey) : hearers);
  const unsigned = replacedBy(room, added);
  const entry: LogEntry = {
    position,
    event: {
      event_id: `$${state.startId}${position.toString(36)}`,
      type,
      sender,
      origin_server_ts: sentAt ?? state.now(),
      content,
      ...(stateKey !== undefined && { state_key: stateKey }),
      ...(redacts !== undefined && { redacts }),
      ...(unsigned && { unsigned }),
    },
    transactionId,
  };
  room.changedAt = position;
  room.log.push(entry);
  room.entries.set(entry.event.event_id, entry);
  if (stateKey !== undefined) room.state.set(stateName(type, stateKey), entry);
  return entry;
}
