/*
 * Starts the client and turns its first `PREPARED` or `SYNCING` state into a promise, which fails
 * instead if 20 seconds pass, the start fails or `cancel` is called first.
 */
import type { MatrixClient, SyncState } from 'matrix-js-sdk';

import { chatError } from './chatError';
import { SYNC } from './libraryNames';

const FIRST_SYNC_TIMEOUT_MS = 20_000;
const EVENTS_PER_ROOM = 30;

/** Lets a client follow the chat server. `isReady` completes once it knows its rooms. */
export function startSync(client: MatrixClient) {
  const { promise, resolve, reject } = Promise.withResolvers<void>();
  const timer = setTimeout(
    () => reject(chatError('MATRIX_INITIAL_SYNC_TIMEOUT')),
    FIRST_SYNC_TIMEOUT_MS,
  );
  const onSync = (state: SyncState) => {
    if (state === 'PREPARED' || state === 'SYNCING') resolve();
  };
  client.on(SYNC, onSync);
  client.startClient({ initialSyncLimit: EVENTS_PER_ROOM }).catch(reject);

  // Ends only the waiting: the client isn't stopped here, even after a timeout.
  const isReady = promise.finally(() => {
    clearTimeout(timer);
    client.off(SYNC, onSync);
  });
  return { isReady, cancel: reject };
}
