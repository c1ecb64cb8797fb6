import type { MatrixClient, Room } from 'matrix-js-sdk';

import type { BlockList } from '@/services/friends/createBlockList';

import type { ClientKeeper } from './createClientKeeper';
import { hasOlderEvents, isMessage, loadedEvents } from './roomEvents';
import { hasUnreadGap } from './unreadCount';

const EVENTS_PER_PAGE = 60;
/** For rooms that have nothing to show. Where unread messages are missing, paging goes on. */
const PAGES_AT_FIRST = 5;

/** Pages rooms back in the background until their preview and their unread count can be told. */
export function createHistoryFill(
  { getMatrixClientIfReady }: Pick<ClientKeeper, 'getMatrixClientIfReady'>,
  { blockedAtForRoom }: Pick<BlockList, 'blockedAtForRoom'>,
) {
  /** Rooms that were filled once, anew for each time they were blocked. */
  const seen = new Set<string>();
  const running = new WeakSet<Room>();

  async function fill(client: MatrixClient, room: Room) {
    const myUserId = client.getUserId() ?? '';
    const blockedAt = blockedAtForRoom(room.roomId);
    const visit = `${room.roomId}#${blockedAt ?? 0}`;
    const isFirstVisit = !seen.has(visit);
    let pages = 0;

    const showsMessage = () =>
      loadedEvents(room).some(
        (event) =>
          isMessage(event) &&
          (blockedAt === undefined || event.getSender() === myUserId || event.getTs() <= blockedAt),
      );
    const needsOlder = () =>
      room.getMyMembership() === 'join' &&
      hasOlderEvents(room) &&
      ((isFirstVisit && pages < PAGES_AT_FIRST && !showsMessage()) ||
        (blockedAt === undefined && hasUnreadGap(room, myUserId)));

    if (running.has(room)) return;
    running.add(room);
    try {
      while (getMatrixClientIfReady() === client && needsOlder()) {
        seen.add(visit);
        const { paginationToken } = room.oldState;
        const { length } = loadedEvents(room);
        await client.scrollback(room, EVENTS_PER_PAGE);
        pages += 1;
        const isStuck =
          room.oldState.paginationToken === paginationToken && loadedEvents(room).length === length;
        if (isStuck) return;
      }
    } catch {
      seen.delete(visit); // the next look at the list tries again
    } finally {
      running.delete(room);
    }
  }

  return {
    fillHistory(client: MatrixClient) {
      for (const room of client.getRooms()) void fill(client, room);
    },
    forgetVisits: () => seen.clear(),
  };
}
