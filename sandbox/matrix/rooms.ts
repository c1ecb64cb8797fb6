import { refuse } from '../http/refuse';
import type { Content, LogEntry, RoomEvent } from './events';
import { isMessage } from './events';
import type { ServerState } from './serverState';
import { ensureUser, type User } from './users';

export type Membership = 'invite' | 'join' | 'leave';

export type Marker = { entry: LogEntry; setAt: number; changedAt: number };

export type Member = {
  membership: Membership;
  /** Position of the event that began the present membership. */
  since: number;
  /** Position of the first event that they may read. */
  readsFrom: number;
  /** The room's messages when they were asked in: none of those is unread. */
  messagesBefore: number;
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

export type NewEvent = {
  type: string;
  sender: string;
  content: Content;
  stateKey?: string;
  transactionId?: string;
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

/** Writes an event into the room's log; tells everybody in the room, and whom it lets in or out. */
export function addEvent(state: ServerState, room: Room, added: NewEvent): LogEntry {
  const { type, sender, content, stateKey, transactionId } = added;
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
      origin_server_ts: state.now(),
      content,
      ...(stateKey !== undefined && { state_key: stateKey }),
      ...(unsigned && { unsigned }),
    },
    messageCount: room.log.at(-1)?.messageCount ?? 0,
    transactionId,
  };
  if (isMessage(entry)) entry.messageCount += 1;
  room.changedAt = position;
  room.log.push(entry);
  room.entries.set(entry.event.event_id, entry);
  if (stateKey !== undefined) room.state.set(stateName(type, stateKey), entry);
  return entry;
}

/** Writes the member event that makes somebody invited, joined or gone. */
export function setMembership(
  state: ServerState,
  room: Room,
  { userId, membership, by = userId }: { userId: string; membership: Membership; by?: string },
) {
  const user = ensureUser(state, userId);
  const before = room.members.get(userId);
  if (before?.membership === membership) return;
  if (!before && membership === 'leave') return;

  const entry = addEvent(state, room, {
    type: 'm.room.member',
    sender: by,
    stateKey: userId,
    content: {
      membership,
      displayname: user.displayName,
      ...(membership === 'invite' && room.isDirect && { is_direct: true }),
    },
  });
  const { position, messageCount } = entry;
  const seesAll = room.history === 'shared';
  const wasIn = before?.membership === 'join';
  room.members.set(userId, {
    ...before,
    membership,
    since: position,
    readsFrom: wasIn ? before.readsFrom : membership === 'join' && seesAll ? 0 : position,
    messagesBefore: before && seesAll ? before.messagesBefore : messageCount,
    changedAt: position,
  });
  user.rooms.add(room);
}

/** Gives a user another name, and tells it in every room that they are in. */
export function renameUser(state: ServerState, user: User, displayName: string) {
  if (user.displayName === displayName) return;
  user.displayName = displayName;
  const content = { membership: 'join', displayname: displayName };
  for (const room of user.rooms) {
    if (room.members.get(user.id)?.membership !== 'join') continue;
    addEvent(state, room, { type: 'm.room.member', sender: user.id, stateKey: user.id, content });
  }
}

/** Joins on a person's own wish: after an invitation, or back into the room with a friend. */
export function joinByWish(state: ServerState, roomId: string, userId: string) {
  const room = state.rooms.get(roomId);
  const member = room?.members.get(userId);
  if (!room || !member || (member.membership === 'leave' && !room.isDirect)) {
    refuse(403, 'You are not invited to this room', 'M_FORBIDDEN');
  }
  setMembership(state, room, { userId, membership: 'join' });
}

export type NewRoom = {
  id: string;
  creator: string;
  name?: string;
  history?: Room['history'];
  isDirect?: boolean;
  /** Further state events with an empty state key. */
  state?: Record<string, Content>;
};

/** Makes a room with its creator in it. */
export function createRoom(state: ServerState, about: NewRoom): Room {
  const { id, creator, name, history = 'shared', isDirect = false } = about;
  const room: Room = {
    id,
    isDirect,
    history,
    log: [],
    entries: new Map(),
    state: new Map(),
    members: new Map(),
    changedAt: 0,
  };
  state.rooms.set(id, room);

  const set = (type: string, content: Content) =>
    addEvent(state, room, { type, sender: creator, stateKey: '', content });
  set('m.room.create', { creator, room_version: '10' });
  setMembership(state, room, { userId: creator, membership: 'join' });
  set('m.room.power_levels', { users: { [creator]: 100 }, users_default: 0, events_default: 0 });
  set('m.room.history_visibility', { history_visibility: history });
  if (name) set('m.room.name', { name });
  for (const [type, content] of Object.entries(about.state ?? {})) set(type, content);
  return room;
}
