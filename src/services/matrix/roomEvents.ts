import type { MatrixEvent, Room } from 'matrix-js-sdk';

/** The events of a room that are loaded, oldest first, this device's unsent messages included. */
export const loadedEvents = (room: Room): MatrixEvent[] => room.getLiveTimeline().getEvents();

/** Whether the chat server has it, as far as we know. */
export const hasArrived = ({ status }: MatrixEvent) => status === null || status === 'sent';

export const isMessage = (event: MatrixEvent) => event.getType() === 'm.room.message';

const groupMarkerOf = (room: Room) => room.currentState.getStateEvents('com.tavrin.group', '');

/** Whether the app server made the room for a group. */
export const isGroupRoom = (room: Room) => groupMarkerOf(room) !== null;

/** The group behind a room, when its marker names one. */
export function groupIdOf(room: Room): string | undefined {
  const groupId: unknown = groupMarkerOf(room)?.getContent().groupId;
  return typeof groupId === 'string' ? groupId : undefined;
}

/** Whether there is anything older to page back to. */
export const hasOlderEvents = (room: Room) => room.oldState.paginationToken !== null;
