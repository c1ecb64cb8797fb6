import type { Room } from 'matrix-js-sdk';

import type { BlockList } from '@/services/friends/createBlockList';

import type { ClientKeeper } from '../client/createClientKeeper';
import type { Outbox } from '../sending/createOutbox';
import { ACCOUNT_DATA, RECEIPT, SYNC, TIMELINE } from '../libraryNames';
import { throttle } from '../throttle';

const THROTTLE_MS = 500;
/** Counts and names may still be on their way when the client has only just started. */
const SECOND_LOOK_MS = 2000;

/** Tells screens what changes in the rooms. Every subscription outlives a reset of the client. */
export function createRoomNews(
  {
    followClient,
    getMatrixClientIfReady,
  }: Pick<ClientKeeper, 'followClient' | 'getMatrixClientIfReady'>,
  { subscribeBlocks }: Pick<BlockList, 'subscribeBlocks'>,
  outbox: Pick<Outbox, 'subscribe'>,
) {
  function joinedRoom(roomId: string): Room | null {
    const room = getMatrixClientIfReady()?.getRoom(roomId);
    return room?.getMyMembership() === 'join' ? room : null;
  }

  return {
    /** Calls when any conversation may have changed, and when there is a client to ask. */
    subscribeConversations: (listener: () => void) =>
      followClient((client) => {
        const { call, cancel } = throttle(listener, THROTTLE_MS);
        const events = [TIMELINE, RECEIPT, SYNC, ACCOUNT_DATA] as const;
        for (const event of events) client.on(event, call);
        const subscriptions = [subscribeBlocks(call), outbox.subscribe(call)];
        listener();
        const secondLook = setTimeout(listener, SECOND_LOOK_MS);
        return () => {
          for (const event of events) client.off(event, call);
          for (const unsubscribe of subscriptions) unsubscribe();
          clearTimeout(secondLook);
          cancel();
        };
      }),

    /**
     * Calls when a room has new or older messages, when an own one was sent or failed, when the blocked
     * people may be others, and when there is a client to ask.
     */
    subscribeRoom: (roomId: string, listener: () => void) =>
      followClient((client) => {
        let isDue = false;
        let isOver = false;
        const tellSoon = () => {
          if (isDue) return;
          isDue = true;
          // A page of history comes event by event: one call serves them all.
          void Promise.resolve().then(() => {
            isDue = false;
            if (!isOver) listener();
          });
        };
        const tell = (_event: unknown, room: Room | undefined) => {
          if (room?.roomId === roomId) tellSoon();
        };
        client.on(TIMELINE, tell);
        const subscriptions = [subscribeBlocks(tellSoon), outbox.subscribe(tellSoon)];
        tellSoon();
        return () => {
          isOver = true;
          for (const unsubscribe of subscriptions) unsubscribe();
          client.off(TIMELINE, tell);
        };
      }),

    /** The room once the user is in it; null when that takes too long. Never fails. */
    waitForRoom: (roomId: string, timeoutMs = 10_000): Promise<Room | null> =>
      new Promise((resolve) => {
        const room = joinedRoom(roomId);
        if (room) return resolve(room);
        const end = (found: Room | null) => {
          clearTimeout(timer);
          unfollow();
          resolve(found);
        };
        const timer = setTimeout(() => end(null), timeoutMs);
        const unfollow = followClient((client) => {
          const look = () => {
            const found = joinedRoom(roomId);
            if (found) end(found);
          };
          client.on(SYNC, look);
          look(); // this client may have brought the room with it
          return () => client.off(SYNC, look);
        });
      }),
  };
}
