import type { MatrixClient, SyncState } from 'matrix-js-sdk';

import { SYNC } from '../libraryNames';
import { pauseBetweenRooms } from './pauseBetweenRooms';

const EVENTS_PER_ROOM = 30;

/** Ends what the library does for a client. */
function end(client: MatrixClient) {
  // While it prepares its first question about news it hears no stop, and nobody takes that one's failure.
  const askNothing = { doSyncRequest: () => new Promise(() => {}) };
  if (client['syncApi']) Object.assign(client['syncApi'], askNothing);
  client.stopClient();
}

/** Lets a client follow the chat server. `isReady` completes once it knows its rooms. */
export function startSync(client: MatrixClient) {
  const { promise, resolve, reject } = Promise.withResolvers<void>();
  const onSync = (state: SyncState) => {
    if (state === 'PREPARED' || state === 'SYNCING') resolve();
  };
  client.on(SYNC, onSync);
  const starting = client.startClient({ initialSyncLimit: EVENTS_PER_ROOM });
  starting.then(() => pauseBetweenRooms(client, promise)).catch(reject);

  const isReady = promise.finally(() => client.off(SYNC, onSync));
  return {
    isReady,
    /** Ends the wait for the rooms. */
    cancel: reject,
    stop() {
      end(client);
      void starting.then(() => {
        if (!client['syncApi']) return;
        // It was stopped before it knew what the server can do, has started all the same, and would follow
        // the server for good.
        client.clientRunning = true;
        end(client);
      }, reject);
    },
  };
}
