/*
 * Measures how long the list of conversations takes to build when the chat client already holds
 * every room. The rooms and messages are written straight into the sandbox's homeserver, then a
 * real client signs in, syncs once and is asked for the same list again and again. The outcome is
 * one row with the median and the slowest run.
 */
import '../scripts/jest/polyfills';

import { createSandbox } from '../sandbox/createSandbox';
import { accountId } from '../sandbox/seed/people';
import { matrixUserOf } from '../sandbox/world/rooms';
import { createBlockList } from '../src/services/friends/createBlockList';
import { createConversations } from '../src/services/matrix/rooms/createConversations';
import { createOutbox } from '../src/services/matrix/sending/createOutbox';
import { newMatrixClient } from '../src/services/matrix/client/newMatrixClient';
import { startSync } from '../src/services/matrix/client/startSync';
import { median } from './median';
import type { Row } from './row';

const ROOMS = 300;
const MESSAGES = 30;
const RUNS = 25;

/** How long the messages tab waits for its list once the chat client knows the rooms. */
export async function conversationList(): Promise<Row> {
  const sandbox = await createSandbox();
  const { homeserver } = sandbox.world.rooms;
  const me = matrixUserOf({ id: accountId('alice') });
  for (let room = 0; room < ROOMS; room += 1) {
    const [id, friend] = [`!bench${room}:tavrin.test`, `@friend${room}:tavrin.test`];
    homeserver.createRoom({ id, creator: friend });
    homeserver.join(id, me);
    for (let message = 0; message < MESSAGES; message += 1) {
      const content = { msgtype: 'm.text', body: `Message ${message}` };
      homeserver.postMessage({ roomId: id, sender: friend, content });
    }
  }
  const client = newMatrixClient({
    homeserverUrl: sandbox.url,
    matrixUserId: me,
    ...homeserver.ensureSession(me),
  });
  // The rooms have to exist before this sync, and the timing starts after it, so that no run
  // includes loading them.
  await startSync(client).isReady;

  // Both getters hand out the one synced client, so a run never waits for a client to be made.
  const clients = { getMatrixClient: async () => client, getMatrixClientIfReady: () => client };
  const { listConversations } = createConversations(
    clients,
    createBlockList(async () => ({ code: 0, message: '', data: [] })),
    createOutbox(clients),
    (key: string) => key,
  );
  const times: number[] = [];
  for (let run = 0; run < RUNS; run += 1) {
    const startedAt = performance.now();
    const { length } = await listConversations();
    times.push(performance.now() - startedAt);
    // A list that came back short would be quicker and spoil the figure, so it ends the benchmark;
    // a longer one passes.
    if (length < ROOMS) throw new Error(`Only ${length} conversations were listed`);
  }
  client.stopClient();
  await sandbox.close();
  return {
    title: `List of ${ROOMS} conversations`,
    value: `${median(times).toFixed(1)} ms`,
    note: `median, ${MESSAGES} loaded messages each; slowest ${Math.max(...times).toFixed(0)} ms (goal: 200 ms at most)`,
  };
}
