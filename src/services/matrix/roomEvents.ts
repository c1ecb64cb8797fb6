import type { MatrixEvent, Room } from 'matrix-js-sdk';

/** The events of a room that came from the chat server and are loaded, oldest first. */
export const loadedEvents = (room: Room): MatrixEvent[] => room.getLiveTimeline().getEvents();

/** One that was taken back says nothing any more, and counts as none. */
export const isMessage = (event: MatrixEvent) =>
  event.getType() === 'm.room.message' && !event.isRedacted();

const groupMarkerOf = (room: Room) => room.currentState.getStateEvents('com.tavrin.group', '');

/** Whether the app server made the room for a group. */
export const isGroupRoom = (room: Room) => groupMarkerOf(room) !== null;

/** The group behind a room, when its marker names one. */
export function groupIdOf(room: Room): string | undefined {
  const groupId: unknown = groupMarkerOf(room)?.getContent().groupId;
  return typeof groupId === 'string' ? groupId : undefined;
}

/** Address on the chat server of something that belongs to a room. */
export const roomPath = (...parts: string[]) => `/rooms/${parts.map(encodeURIComponent).join('/')}`;
