// The only module that imports the chat library. It is large: load this one by `import()`.
import { createClient, MatrixScheduler, MemoryStore } from 'matrix-js-sdk';
import { logger } from 'matrix-js-sdk/lib/logger';

import type { ChatSession } from '@/services/api/chat';

// The library keeps a diary of all that it does, each of its parts with a pen of its own. Warnings and
// errors are enough. Its types hide that the pen can be changed.
const pen = logger as typeof logger & { setLevel(level: 'warn', isRemembered: boolean): void };
pen.setLevel('warn', false);
pen.getChild = () => pen;

const TIMEOUT_MS = 30_000;

export const newMatrixClient = ({
  homeserverUrl,
  matrixUserId,
  accessToken,
  deviceId,
}: ChatSession) =>
  createClient({
    baseUrl: homeserverUrl,
    userId: matrixUserId,
    accessToken,
    deviceId,
    store: new MemoryStore(),
    disableVoip: true,
    // The phone waits for ever on a connection that died without a word, and the room's other messages
    // with it. Following the server has a longer limit of its own.
    localTimeoutMs: TIMEOUT_MS,
    // One queue for each room: a message that fails would hold up all others, and take them along.
    scheduler: new MatrixScheduler(undefined, (event) => event.getRoomId() ?? null),
  });
