// The only module that imports the chat library. It is large: load this one by `import()`.
import { createClient, MemoryStore } from 'matrix-js-sdk';
import { logger } from 'matrix-js-sdk/lib/logger';

import type { ChatSession } from '@/services/api/chat';

import { SYNC } from '../libraryNames';

// The library keeps a diary of all that it does, each of its parts with a pen of its own. Warnings and
// errors are enough. Its types hide that the pen can be changed.
const pen = logger as typeof logger & { setLevel(level: 'warn', isRemembered: boolean): void };
pen.setLevel('warn', false);
pen.getChild = () => pen;

const TIMEOUT_MS = 30_000;

export function newMatrixClient(
  { homeserverUrl, matrixUserId, accessToken, deviceId }: ChatSession,
  fetchFn?: typeof fetch,
) {
  const client = createClient({
    baseUrl: homeserverUrl,
    userId: matrixUserId,
    accessToken,
    deviceId,
    store: new MemoryStore(),
    fetchFn,
    disableVoip: true,
    // The phone waits for ever on a connection that died without a word, and the room's other messages
    // with it. Following the server has a longer limit of its own.
    localTimeoutMs: TIMEOUT_MS,
  });
  // After a gap a room begins anew with its latest messages, and pages back from there.
  client.setCanResetTimelineCallback(() => true);
  // The library takes a room whose last message is the user's own for read. They may have written without
  // having seen what came before.
  client.off(SYNC, client['fixupRoomNotifications']);
  return client;
}
