import type { Direction, MatrixClient, Room } from 'matrix-js-sdk';

import { loadedEvents } from '../roomEvents';

const BACK = 'b' as Direction.Backward;

/** Several may ask for the same page: the open room, and the list that wants to count. */
const running = new WeakMap<Room, Promise<void>>();

/** Whether there is anything older to page back to. */
export const hasOlderEvents = (room: Room) =>
  room.getLiveTimeline().getPaginationToken(BACK) !== null &&
  loadedEvents(room)[0]?.getType() !== 'm.room.create';

async function load(client: MatrixClient, room: Room, limit: number) {
  const timeline = room.getLiveTimeline();
  const from = timeline.getPaginationToken(BACK);
  const { chunk, end } = await client.createMessagesRequest(room.roomId, from, limit, BACK);
  // After a gap the room has another timeline. This page lies before the gap, not before that one.
  if (room.getLiveTimeline() !== timeline) return;
  room.addEventsToTimeline(chunk.map(client.getEventMapper()), true, true, timeline);
  timeline.setPaginationToken(chunk.length > 0 ? (end ?? null) : null, BACK);
}

/** Loads a page of older events. Nothing happens at the beginning of the room. */
export function pageBack(client: MatrixClient, room: Room, limit: number): Promise<void> {
  if (!hasOlderEvents(room)) return Promise.resolve();
  const page =
    running.get(room) ?? load(client, room, limit).finally(() => void running.delete(room));
  running.set(room, page);
  return page;
}
