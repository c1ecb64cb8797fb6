/*
 * Runs the real chat library against a fake server and records in `told` the order in which rooms,
 * sync states and the app's own timers get their turn. The clock moves only when a test advances
 * it or a room is read, so the order is the same in every run.
 */
import type { MatrixClient } from 'matrix-js-sdk';

import { SYNC, TIMELINE } from '../libraryNames';
import { newMatrixClient } from './newMatrixClient';
import { startSync } from './startSync';

const SESSION = {
  homeserverUrl: 'https://chat.test',
  matrixUserId: '@ada:chat.test',
  accessToken: 'token',
  deviceId: 'phone',
};
const ROOMS = ['!1:chat.test', '!2:chat.test', '!3:chat.test'];

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockImplementation(); // the library misses push rules
});
afterEach(() => void jest.useRealTimers());

const roomWith = (roomId: string) => {
  const content = { msgtype: 'm.text', body: 'Hello' };
  const message = { type: 'm.room.message', sender: '@ben:chat.test', content };
  return { timeline: { events: [{ ...message, event_id: `$${roomId}`, origin_server_ts: 1 }] } };
};
const FIRST_ANSWER = {
  next_batch: 'next',
  rooms: { join: Object.fromEntries(ROOMS.map((roomId) => [roomId, roomWith(roomId)])) },
};

/** Ada has three rooms, and reading each of them takes her phone 60 ms. */
function startClient(onRoomRead: () => void = () => {}) {
  const told: string[] = [];
  const client: MatrixClient = newMatrixClient(SESSION, async (address) => {
    const { pathname, searchParams } = new URL(String(address));
    // Requests after the first answer hang, so nothing later adds to `told`.
    if (searchParams.has('since')) await new Promise(() => {}); // no news
    const answers = { versions: ['v1.11'], filter_id: 'filter' };
    const answer = pathname.endsWith('/sync') ? FIRST_ANSWER : answers;
    return new Response(JSON.stringify(answer), {
      headers: { 'Content-Type': 'application/json' },
    });
  });
  client.on(TIMELINE, () => {
    // Moves the clock without firing timers. 60 ms is more than the 50 of `READING_MS`, so the
    // next room has to pause first.
    jest.setSystemTime(Date.now() + 60);
    told.push('a room');
    onRoomRead();
  });
  client.on(SYNC, (state) => void told.push(state));
  return { client, told, ...startSync(client) };
}

test('the app gets its turn between two rooms of the first answer, and none in later ones', async () => {
  const { client, told, isReady, stop } = startClient(() =>
    setTimeout(() => told.push('the app'), 0),
  );
  await jest.advanceTimersByTimeAsync(100);
  await isReady;
  const reading = ['a room', 'the app', 'a room', 'the app', 'a room'];
  // The app's timer is set while a room is read, before the pause of the next room sets its own,
  // so it fires first. No room follows the third, so both states come before the app's last turn.
  expect(told).toEqual([...reading, 'PREPARED', 'SYNCING', 'the app']);
  // The pausing version was an own property of the object. Once it is deleted, calls reach the
  // library's method again.
  expect(Object.keys(client['syncApi']!)).not.toContain('injectRoomEvents');
  stop();
});

test('a client that is stopped between two rooms tells of nothing more, and the next one starts', async () => {
  const stopped = startClient(() =>
    setTimeout(() => {
      stopped.cancel(new Error('Another account'));
      stopped.stop();
    }, 0),
  );
  // The timers must run while `isReady` is awaited: the rejection comes from one of them.
  await expect(Promise.all([stopped.isReady, jest.advanceTimersByTimeAsync(1000)])).rejects.toThrow(
    'Another account',
  );
  await jest.advanceTimersByTimeAsync(1000);
  // The second room's turn wakes after the stop, finds the client not running and never settles,
  // so neither that room nor `PREPARED` is told.
  expect(stopped.told).toEqual(['a room']);

  const next = startClient();
  await jest.advanceTimersByTimeAsync(100);
  await next.isReady;
  expect(next.client.getRooms()).toHaveLength(ROOMS.length);
  next.stop();
});
