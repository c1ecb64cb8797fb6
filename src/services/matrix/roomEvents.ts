import type { MatrixEvent, Room } from 'matrix-js-sdk';

/** The events of a room that came from the chat server and are loaded, oldest first. */
export const loadedEvents = (room: Room): MatrixEvent[] => room.getLiveTimeline().getEvents();

/** One that was taken back says nothing any more, and counts as none. */
export const isMessage = (event: MatrixEvent) =>
  event.getType() === 'm.room.message' && !event.isRedacted();

/**
 * What a message said when it was sent. An edit stands below as a message of its own: words that somebody
 * has answered, about money above all, must not turn into others.
 */
export const contentOf = (event: MatrixEvent) => event.getOriginalContent();

const groupMarkerOf = (room: Room) => room.currentState.getStateEvents('com.tavrin.group', '');

/** Whether the app server made the room for a group. */
export const isGroupRoom = (room: Room) => groupMarkerOf(room) !== null;

/** The group behind a room, when its marker names one. */
export function groupIdOf(room: Room): string | undefined {
  const groupId: unknown = groupMarkerOf(room)?.getContent().groupId;
  return typeof groupId === 'string' ? groupId : undefined;
}

/** The only other person a room has ever had. */
export function peerOf(room: Room, myUserId: string) {
  const others = room.currentState.getMembers().filter(({ userId }) => userId !== myUserId);
  return others.length === 1 ? others[0] : undefined;
}

/** What a room is called: a direct one after the person on the other side. */
export const nameOf = (room: Room, myUserId: string): string =>
  (groupIdOf(room) === undefined && peerOf(room, myUserId)?.rawDisplayName) ||
  room.name ||
  room.roomId;

/** Address on the chat server of something that belongs to a room. */
export const roomPath = (...parts: string[]) => `/rooms/${parts.map(encodeURIComponent).join('/')}`;
