/*
 * Tests the keeper of the shared Matrix client: who gets a client, when it is replaced, and what
 * those who wait are told. `setUp` fakes the session, the app server and the library, and leaves
 * the test to play the chat server by emitting events on a `FakeClient`. A typical test asks, lets
 * promises run, reports 'PREPARED' and looks at the outcome. Time is faked, so retries and
 * timeouts can be checked to the millisecond.
 */
import { EventEmitter } from 'node:events';

import type { MatrixClient } from 'matrix-js-sdk';

import { apiError } from '@/services/api/apiError';

import { createClientKeeper, type MatrixSessionBinding } from './createClientKeeper';

const CHANGED = 'MATRIX_SESSION_CHANGED';
const server = { baseUrl: 'https://tavrin.test', revision: 0 };

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());
const pass = (ms = 0) => jest.advanceTimersByTimeAsync(ms);

/**
 * Carries no chat at all, just the calls and events these tests need. `report` keeps the library's
 * argument order for sync events: state, previous state, data with the error.
 */
class FakeClient extends EventEmitter {
  isStopped = false;
  startClient = async () => {};
  stopClient = () => void (this.isStopped = true);
  report = (state: string, error?: unknown) => this.emit('sync', state, null, { error });
}

function setUp() {
  // Tests change this object to switch the account; the session below reads it at each call, so
  // the keeper meets the new values at its next check.
  const account = { token: 'ada', did: 'did:ada' };
  const clients: FakeClient[] = [];
  const joining: MatrixClient[] = [];
  const getChatSession = jest.fn(async () => ({ code: 0, message: 'ok', data: {} as never }));
  const recordCrashError = jest.fn();
  let settled = Promise.resolve();
  const keeper = createClientKeeper({
    session: {
      // Read through a function because `holdSession` replaces the promise after the keeper has
      // been built.
      waitForSessionSettled: () => settled,
      isCurrentAccountOwner: async ({ token }) => token === account.token,
      getUserDid: async () => account.did,
    },
    environment: { isCurrentServerEnvironment: () => true },
    getChatSession,
    loadLibrary: async () => ({
      newMatrixClient() {
        const client = new FakeClient();
        clients.push(client);
        return client as unknown as MatrixClient;
      },
    }),
    // Stands for the work that runs beside a client. The returned cleanup takes the entry out
    // again, so `joining` shows whose companions are running now, and a leftover from an old
    // client would show up.
    accompany(client) {
      joining.push(client);
      return [() => void joining.pop()];
    },
    recordCrashError,
  });

  /** Asks for the client, and keeps what comes of it. */
  function ask(binding?: MatrixSessionBinding) {
    // Returned at once and filled in later: an empty object means that the asker is still waiting.
    const outcome: { client?: unknown; error?: string } = {};
    keeper.getMatrixClient(binding).then(
      (client) => (outcome.client = client),
      (error: Error) => (outcome.error = error.message),
    );
    return outcome;
  }
  /** Starts a client that knows its rooms. */
  async function start(binding?: MatrixSessionBinding) {
    const asked = ask(binding);
    await pass();
    // The first sync is done with this event; until then those who ask are kept waiting.
    clients.at(-1)!.report('PREPARED');
    await pass();
    return asked.client as FakeClient;
  }
  // The token is copied when the binding is made, so a binding from before a change of account
  // goes on naming the old owner.
  const bind = (isCurrent = () => true): MatrixSessionBinding => ({
    owner: { token: account.token, revision: 1 },
    environment: server,
    isCurrent,
  });
  return {
    ...{ keeper, account, clients, joining, getChatSession, recordCrashError, ask, start, bind },
    holdSession() {
      // Whoever asks from now on waits until the returned function is called, as in the middle of
      // a sign-in.
      const { promise, resolve } = Promise.withResolvers<void>();
      settled = promise;
      return resolve;
    },
  };
}

test('everybody who asks shares one client', async () => {
  const { ask, clients, getChatSession, start, joining } = setUp();
  const early = ask();
  const client = await start();
  // The second outcome is empty although the client is ready, because promise callbacks run later
  // than this line.
  expect([early.client, ask()]).toEqual([client, {}]);
  expect([clients.length, getChatSession.mock.calls.length]).toEqual([1, 1]);
  expect(joining).toEqual([client]);
});

test('a client without an owner gives way to one with, which then serves everybody', async () => {
  const { start, bind, ask, clients, joining } = setUp();
  const unbound = await start();
  // Both need a client with an owner, which the running one lacks; they have to share a single
  // replacement, not start one each.
  const bothAtOnce = [ask(bind()), ask(bind())];
  await pass();
  clients.at(-1)!.report('PREPARED');
  // Asks without a binding while the replacement is starting, and must get that one rather than
  // the client being replaced.
  const anybody = ask();
  await pass();
  expect(unbound.isStopped).toBe(true);
  expect(clients).toHaveLength(2);
  expect([...bothAtOnce, anybody].map(({ client }) => client)).toEqual(Array(3).fill(clients[1]));
  expect(joining).toEqual([clients[1]]);
});

test('whoever belongs to an earlier session gets nothing and disturbs nobody', async () => {
  const { start, bind, ask, account, keeper } = setUp();
  const early = bind();
  account.token = 'ben';
  const client = await start(bind());
  // Its token is still 'ada' while the account is 'ben'. The refusal must leave the client of
  // 'ben' running.
  const late = ask(early);
  await pass();
  expect(late.error).toBe(CHANGED);
  expect(keeper.getMatrixClientIfReady()).toBe(client);
});

test('nobody gets a client in the middle of a sign-in', async () => {
  const { holdSession, ask, clients, getChatSession } = setUp();
  const settle = holdSession();
  ask();
  await pass(5000);
  expect(getChatSession).not.toHaveBeenCalled();
  settle();
  await pass();
  expect(clients).toHaveLength(1);
});

test('a reset ends whatever was starting', async () => {
  const { ask, keeper, clients, getChatSession } = setUp();
  // Keeps the session request open, so the reset falls between the request and the creation of a
  // client.
  const { promise, resolve } = Promise.withResolvers<{ code: 0; message: ''; data: never }>();
  getChatSession.mockReturnValueOnce(promise);
  const asking = ask();
  await pass();
  await keeper.resetMatrixClient();
  resolve({ code: 0, message: '', data: {} as never });
  // The late answer, and three more seconds, must not bring forth a client for a start that was
  // ended.
  await pass(3000);
  expect([asking.error, clients.length]).toEqual([CHANGED, 0]);

  // Second half: now the client exists but hasn't synced. It is the first in the list, since the
  // earlier start never made one.
  const syncing = ask();
  await pass();
  await keeper.resetMatrixClient();
  await pass();
  expect([syncing.error, clients[0]!.isStopped]).toEqual([CHANGED, true]);
});

// Status, wait and number of requests. 403 and 429 are told at once; a 500 or an error without
// status is followed by one more request after three seconds.
test.each([
  [403, 0, 1],
  [429, 0, 1],
  [500, 3000, 2],
  [undefined, 3000, 2],
])('a refusal with status %s is told after %s ms and %s requests', async (status, ms, requests) => {
  const { ask, getChatSession } = setUp();
  getChatSession.mockRejectedValueOnce(apiError('first', undefined, status));
  getChatSession.mockRejectedValueOnce(new Error('second'));
  const asked = ask();
  if (ms > 0) await pass(ms - 1);
  expect(asked.error).toBeUndefined();
  await pass(1);
  // When the second request fails too, the asker hears the first error, not the last.
  expect(asked.error).toBe('first');
  expect(getChatSession).toHaveBeenCalledTimes(requests);
});

test('whoever waits 20 seconds for the rooms is told so; the client goes on, and others join it', async () => {
  const { ask, clients, keeper } = setUp();
  const asked = ask();
  await pass(20_000);
  expect(asked.error).toBe('MATRIX_INITIAL_SYNC_TIMEOUT');
  // A wish to retry doesn't throw away the client that is still syncing; the next asker joins it.
  keeper.retryMatrixClient();
  const next = ask();
  // 35 seconds after the start, but 15 after this asker came: the limit of 20 seconds counts for
  // each wait, not for the client.
  await pass(15_000);
  clients[0]!.report('PREPARED');
  await pass();
  expect([next.client, clients.length]).toEqual([clients[0], 1]);
});

test('a locked account has no client until a reset, and nobody asks for one', async () => {
  const { start, ask, keeper, joining, getChatSession } = setUp();
  const client = await start();
  // The lock arrives as the error of a sync event, not as an answer to a request.
  client.report('RECONNECTING', { errcode: 'M_USER_LOCKED' });
  expect([keeper.getMatrixClientIfReady(), client.isStopped]).toEqual([undefined, true]);
  expect(joining).toEqual([]);
  const asked = ask();
  await pass();
  expect(asked.error).toMatch(/locked/);
  // The one request is that of the first start; the locked account causes none until the reset.
  expect(getChatSession).toHaveBeenCalledTimes(1);
  await keeper.resetMatrixClient();
  expect(await start()).toBeDefined();
});

test('a client of another person than the stored one is replaced, and reported', async () => {
  const { start, bind, ask, account, recordCrashError } = setUp();
  await start(bind());
  // The token stays the same, so the owner check alone would pass; the changed DID gives the other
  // person away.
  account.did = 'did:ben';
  const bound = ask(bind());
  await pass();
  expect(bound.error).toBe(CHANGED);
  expect(recordCrashError).toHaveBeenCalledWith(
    new Error('[matrix] rebuild: did changed did:ada -> did:ben'),
    'MatrixClientRebuild',
  );
  expect(await start()).toBeDefined();
});

test.each(['a screen of the same account', 'anybody'])(
  'when a start is left by its screen, %s who waits for it gets a client all the same',
  async (who) => {
    const { bind, ask, clients } = setUp();
    // Plays a screen that closes while its client is still starting.
    let isOpen = true;
    const leaving = ask(bind(() => isOpen));
    await pass();
    const staying = ask(who === 'anybody' ? undefined : bind());
    await pass();
    isOpen = false;
    clients[0]!.report('PREPARED');
    await pass();
    // The first client was lost with its screen, so a second one is started for whoever still
    // waits, without their asking again.
    clients[1]!.report('PREPARED');
    await pass();
    expect([leaving.error, staying.client]).toEqual([CHANGED, clients[1]]);
  },
);

test('a refused token brings a new client, but not for ever', async () => {
  const { start, ask, clients, keeper } = setUp();
  const reloads: ReturnType<typeof ask>[] = [];
  // Asks again after each reset, as a screen in use would; this could go round for ever if each
  // refusal caused another reset.
  keeper.subscribeClientReset(() => void reloads.push(ask()));
  const refuse = async () => {
    clients.at(-1)!.emit('Session.logged_out', new Error('refused'));
    await pass();
  };
  await start();
  await refuse(); // in use: the next one may be accepted
  await refuse(); // at its start: perhaps the server gives another token
  await refuse();
  // The first refusal hits a client in use and leads to the first reload. The second ends that one
  // with a reset and a second reload, which the third refusal ends with the server's own error and
  // no further reset.
  expect(reloads.map(({ error }) => error)).toEqual([CHANGED, 'refused']);
  expect(clients.every(({ isStopped }) => isStopped)).toBe(true);
});

test('what follows the client moves on to the next one', async () => {
  const { keeper, start, clients } = setUp();
  const followed: unknown[] = [];
  // Begins before there is any client; the returned function has to run when a client goes, and
  // also when the follower leaves.
  const unfollow = keeper.followClient((client) => {
    followed.push(client);
    return () => void followed.push('left');
  });
  await start();
  await keeper.resetMatrixClient();
  await start();
  unfollow();
  expect(followed).toEqual([clients[0], 'left', clients[1], 'left']);
});
