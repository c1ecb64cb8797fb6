import { refuse, Refusal } from '../http/refuse';
import type { Content } from './events';
import { addEvent, findRoom, joinedMember, type Membership, type Room } from './rooms';
import type { ServerState } from './serverState';
import { ensureUser, type User } from './users';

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
  const { position } = entry;
  const seesAll = room.history === 'shared';
  const wasIn = before?.membership === 'join';
  room.members.set(userId, {
    ...before,
    membership,
    since: position,
    readsFrom: wasIn ? before.readsFrom : membership === 'join' && seesAll ? 0 : position,
    unreadFrom: before && seesAll ? before.unreadFrom : position,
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

/** What somebody writes about themselves into a room, where nobody holds them to their name. */
export function writeOwnMember(
  state: ServerState,
  roomId: string,
  userId: string,
  content: Content,
) {
  const room = findRoom(state, roomId);
  const { membership } = joinedMember(room, userId);
  if (content.membership !== membership) refuse(403, 'That is another membership', 'M_FORBIDDEN');
  const member = { type: 'm.room.member', sender: userId, stateKey: userId, content };
  return addEvent(state, room, member).event.event_id;
}

const JOIN_EVERY_MS = 10_000;
const JOINS_AT_ONCE = 10;

/** People join ten rooms at once, then one every ten seconds. */
export function spendJoin(user: User, now: number) {
  const paidUntil = Math.max(user.joinsPaidUntil, now);
  const waitMs = paidUntil - now - (JOINS_AT_ONCE - 1) * JOIN_EVERY_MS;
  if (waitMs > 0) throw new Refusal(429, 'Too many rooms', 'M_LIMIT_EXCEEDED', waitMs);
  user.joinsPaidUntil = paidUntil + JOIN_EVERY_MS;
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
