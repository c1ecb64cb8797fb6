// The only module that imports the chat library. It is large: load this one by `import()`.
import { createClient, type MatrixClient, MemoryStore } from 'matrix-js-sdk';
import { logger } from 'matrix-js-sdk/lib/logger';

import type { ChatSession } from '@/services/api/chat';

import { SYNC } from '../libraryNames';

// The library keeps a diary of all that it does, each of its parts with a pen of its own. Warnings and
// errors are enough. Its types hide that the pen can be changed.
const pen = logger as typeof logger & { setLevel(level: 'warn', isRemembered: boolean): void };
pen.setLevel('warn', false);
pen.getChild = () => pen;

const TIMEOUT_MS = 30_000;

/** The longest that a chat server takes into a profile. Into a room it lets people write any. */
const LONGEST_NAME = 256;

/**
 * The library compares the names of people and rooms over and over. One of 30,000 accents would stop the
 * app for half a minute at each start.
 */
function shortenNames(client: MatrixClient) {
  const getEventMapper = client.getEventMapper.bind(client);
  client.getEventMapper = (options) => {
    const toEvent = getEventMapper(options);
    return (record) => {
      const { state_key: stateKey, content = {} } = record;
      for (const key of stateKey === undefined ? [] : ['displayname', 'name']) {
        if (typeof content[key] === 'string') content[key] = content[key].slice(0, LONGEST_NAME);
      }
      return toEvent(record);
    };
  };
}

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
  shortenNames(client);
  // After a gap a room begins anew with its latest messages, and pages back from there.
  client.setCanResetTimelineCallback(() => true);
  // The library takes a room whose last message is the user's own for read. They may have written without
  // having seen what came before.
  client.off(SYNC, client['fixupRoomNotifications']);
  return client;
}
