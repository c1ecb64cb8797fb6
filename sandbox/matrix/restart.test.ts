/*
 * Checks that a running client gets through a reset of the sandbox without doubling messages: it
 * notes the timeline, resets, posts one message and compares the texts.
 */
import { EventType } from 'matrix-js-sdk';

import { accountId } from '../seed/people';
import { openSandbox } from '../testClient';
import { directRoomOf } from '../world/rooms';
import { createChatClients, quietLibrary, until } from './chatClients';

beforeAll(quietLibrary);

test('a client that outlives the server shows every message once', async () => {
  const open = await openSandbox();
  const { matrix } = await open.turn('POST /session', { account: 'alice' });
  const clients = createChatClients(open.sandbox.url);
  const client = await clients.start(matrix.matrixUserId, matrix);
  const roomId = directRoomOf(accountId('alice'), accountId('bob'));
  const texts = () =>
    client
      .getRoom(roomId)!
      .getLiveTimeline()
      .getEvents()
      .filter((event) => event.getType() === EventType.RoomMessage)
      .map((event) => event.getContent().body);
  const before = texts();
  // With an empty timeline the comparison below would prove little.
  expect(before.length).toBeGreaterThan(10);

  await open.turn('POST /reset', {});
  const say = { msgtype: 'm.text', body: 'After the restart' };
  // Posted straight into the world, so the client can learn of it only by syncing after the reset.
  open.sandbox.world.rooms.postRoomMessage(roomId, matrix.matrixUserId, say);
  await until(() => texts().includes(say.body));
  // With 20 texts before and 20 now, the last 20 of the expected 21 must match.
  const after = texts();
  // One more event may push the oldest message out of the first page.
  expect(after).toEqual([...before, say.body].slice(-after.length));
  clients.stop();
  await open.sandbox.close();
});
