import type { MatrixClient, Room } from 'matrix-js-sdk';

import type { BlockList } from '@/services/friends/createBlockList';

import type { ClientKeeper } from '../client/createClientKeeper';
import { hasOlderEvents, pageBack } from './pageBack';
import { isMessage, loadedEvents } from '../roomEvents';
import { isRoomMuted, needsHistoryToCount } from './unreadCount';

const EVENTS_PER_PAGE = 60;
/** For rooms that have nothing to show. Where unread messages are missing, paging goes on. */
const PAGES_AT_FIRST = 5;
/** The phone asks a server five things at a time, and people are writing meanwhile. */
const ROOMS_AT_ONCE = 2;

/** Pages rooms back in the background until their preview and their unread count can be told. */
export function createHistoryFill(
  { getMatrixClientIfReady }: Pick<ClientKeeper, 'getMatrixClientIfReady'>,
  blocks: BlockList,
) {
  /** Pages that rooms without a preview have cost so far, anew for each time they were blocked. */
  const pages = new Map<string, number>();
  const waiting = new Set<Room>();
  const running = new Set<Room>();

  function needsOlder(client: MatrixClient, room: Room): boolean {
    if (room.getMyMembership() !== 'join' || !hasOlderEvents(room)) return false;
    const myUserId = client.getUserId() ?? '';
    const blockedAt = blocks.blockedAtForRoom(room.roomId);
    const showsMessage = loadedEvents(room).some(
      (event) =>
        isMessage(event) &&
        (blockedAt === undefined || event.getSender() === myUserId || event.getTs() <= blockedAt),
    );
    const tries = pages.get(`${room.roomId}#${blockedAt ?? 0}`) ?? 0;
    if (!showsMessage && tries < PAGES_AT_FIRST) return true;
    const isSilent = blockedAt !== undefined || isRoomMuted(client.pushRules, room.roomId);
    return !isSilent && needsHistoryToCount(room, myUserId, blocks);
  }

  async function fill(client: MatrixClient, room: Room) {
    const visit = `${room.roomId}#${blocks.blockedAtForRoom(room.roomId) ?? 0}`;
    while (getMatrixClientIfReady() === client && needsOlder(client, room)) {
      await pageBack(client, room, EVENTS_PER_PAGE);
      pages.set(visit, (pages.get(visit) ?? 0) + 1);
    }
  }

  function fillNext(client: MatrixClient) {
    const [room] = waiting;
    if (!room || running.size >= ROOMS_AT_ONCE) return;
    waiting.delete(room);
    running.add(room);
    fill(client, room)
      .catch(() => {
        // The next look at the list tries again.
      })
      .finally(() => {
        running.delete(room);
        fillNext(client);
      });
    fillNext(client);
  }

  return {
    fillHistory(client: MatrixClient) {
      waiting.clear();
      const latestFirst = [...client.getRooms()].sort(
        (one, other) => other.getLastActiveTimestamp() - one.getLastActiveTimestamp(),
      );
      for (const room of latestFirst) {
        if (!running.has(room) && needsOlder(client, room)) waiting.add(room);
      }
      fillNext(client);
    },
    forgetVisits: () => pages.clear(),
  };
}
