import type { MatrixClient } from 'matrix-js-sdk';

import { createQueue } from '@/store/createQueue';

/** How long the library reads before the rest of the app gets its turn. */
const READING_MS = 50;

type RoomReader = { injectRoomEvents?: (...events: unknown[]) => Promise<void> };

/**
 * The library reads the whole first answer in one go, and with hundreds of rooms the phone stands still
 * meanwhile. This lets it pause between rooms until they are known. Later it must not: an open room that
 * begins anew would be empty for a moment.
 */
export function pauseBetweenRooms(client: MatrixClient, untilKnown: Promise<void>) {
  const reader = client['syncApi'] as RoomReader | undefined;
  const read = reader?.injectRoomEvents;
  if (!reader || !read) return;
  const takeTurn = createQueue();
  let pausedAt = 0;

  reader.injectRoomEvents = (...events) =>
    takeTurn(async () => {
      if (Date.now() - pausedAt > READING_MS) {
        await new Promise((resolve) => setTimeout(resolve, 0));
        pausedAt = Date.now();
      }
      // Stopped meanwhile. Whatever ended this turn, the library would go on to tell of the room.
      if (!client.clientRunning) await new Promise(() => {});
      return read.apply(reader, events);
    });
  const putBack = () => delete reader.injectRoomEvents; // the library's own lies beneath
  untilKnown.then(putBack, () => {}); // without its rooms the client is stopped
}
