/*
 * Registers an empty room in the server state and then fills it through `addEvent` and
 * `setMembership`, with the creator as sender: creation comes first, the creator's own joining
 * second, then rights, history, name and further state.
 */
import type { Content } from './events';
import { setMembership } from './members';
import { addEvent, type Room } from './rooms';
import type { ServerState } from './serverState';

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
  // A room already stored under this id would be replaced, log and members included, so
  // createRooms.ts asks `hasRoom` before it creates one.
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
