import type { Room } from 'matrix-js-sdk';

import { loadedEvents } from '../roomEvents';

/** What this device marked as read, ahead of the server's answer. */
const ownMarkers = new WeakMap<Room, string>();

export const setReadMarker = (room: Room, eventId: string) => void ownMarkers.set(room, eventId);
export const hasReadMarker = (room: Room) => ownMarkers.has(room);

/** The event up to which the user has read the room, on whichever device. It may not be loaded. */
export function readUpTo(room: Room, myUserId: string): string | undefined {
  // The library makes receipts up for own messages; only the server's count.
  const onServer =
    room.getEventReadUpTo(myUserId, true) ?? room.getReadReceiptForUserId(myUserId, true)?.eventId;
  const here = ownMarkers.get(room);
  if (here === undefined) return onServer;
  const ids = loadedEvents(room).map((event) => event.getId());
  return ids.lastIndexOf(here) >= ids.lastIndexOf(onServer) ? here : onServer;
}
