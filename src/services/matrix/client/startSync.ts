import type { MatrixClient, SyncState } from 'matrix-js-sdk';

import { SYNC } from '../libraryNames';

const EVENTS_PER_ROOM = 30;

/** Lets a client follow the chat server. `isReady` completes once it knows its rooms. */
export function startSync(client: MatrixClient) {
  const { promise, resolve, reject } = Promise.withResolvers<void>();
  const onSync = (state: SyncState) => {
    if (state === 'PREPARED' || state === 'SYNCING') resolve();
  };
  client.on(SYNC, onSync);
  client.startClient({ initialSyncLimit: EVENTS_PER_ROOM }).catch(reject);

  const isReady = promise.finally(() => client.off(SYNC, onSync));
  return { isReady, cancel: reject };
}
