/*
 * Stops a client while one of three start-up requests is still unanswered, and checks that no
 * `/sync` request follows. A fake fetch records each path and holds the slow one back until
 * `answer` resolves. That happens only after `cancel` and `stop`, so the start goes on inside a
 * client that has already been stopped.
 */
import { newMatrixClient } from './newMatrixClient';
import { startSync } from './startSync';

const SESSION = {
  homeserverUrl: 'https://chat.test',
  matrixUserId: '@ada:chat.test',
  accessToken: 'token',
  deviceId: 'phone',
};
const ANSWERS = { versions: ['v1.11'], filter_id: 'filter', next_batch: 'next' };

beforeEach(() => void jest.useFakeTimers());
afterEach(() => void jest.useRealTimers());

const pass = () => jest.advanceTimersByTimeAsync(100);

test.each(['/versions', '/pushrules', '/filter'])(
  'a client that is stopped while it waits for %s never follows the server',
  async (slow) => {
    const asked: string[] = [];
    const answer = Promise.withResolvers<void>();
    const client = newMatrixClient(SESSION, async (address) => {
      const { pathname } = new URL(String(address));
      asked.push(pathname);
      if (pathname.includes(slow)) await answer.promise;
      // On the fake clock, a client that did follow the server would wait 50 ms for each answer,
      // instead of asking again without a pause.
      if (pathname.endsWith('/sync')) await new Promise((resolve) => setTimeout(resolve, 50));
      const headers = { 'Content-Type': 'application/json' };
      return new Response(JSON.stringify(ANSWERS), { headers });
    });
    const { isReady, cancel, stop } = startSync(client);
    await pass();
    cancel(new Error('Another account'));
    stop();
    answer.resolve();
    await expect(isReady).rejects.toThrow('Another account');
    await pass();
    expect(asked.filter((path) => path.endsWith('/sync'))).toEqual([]);
  },
);
