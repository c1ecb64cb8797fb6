/*
 * Drives the sign-in and the capabilities service from outside, with the network, browser, stores
 * and clock replaced by fakes. `setUp` and `setUpCapabilities` build a fresh service for each
 * scenario, so no record, shared exchange or time carries over from one to the next. Tests steer a
 * service by changing the fake answers or moving the clock, then look at the result, the exchanges
 * sent and what is left in the store.
 */
import type { ServerEnvironment } from '@/environment';
import type { AuthUser, LoginResult } from '@/services/api/types';

import { createSocialCapabilities } from './capabilities';
import { createSocialSignIn } from './createSocialSignIn';

const baseUrl = 'https://staging-api.tavrin.example/api/v1';
const page = 'https://staging-api.tavrin.example/api/v1/auth/social/browser?state=s1';
/**
 * The server never changes here, so no SOCIAL_EXPIRED below comes from a switch of environment.
 */
const environment = {
  getServerEnvironmentSnapshot: () => ({ baseUrl, revision: 0 }),
  isCurrentServerEnvironment: () => true,
} as unknown as ServerEnvironment;

/**
 * A store in a Map. A missing key reads as null, which `finish` and `readCache` rely on, and
 * `kept` lets a test see what is left.
 */
const memory = () => {
  const kept = new Map<string, string>();
  return {
    kept,
    getItem: async (key: string) => kept.get(key) ?? null,
    setItem: async (key: string, value: string) => void kept.set(key, value),
    removeItem: async (key: string) => void kept.delete(key),
    getAllKeys: async () => [...kept.keys()],
    removeItems: async () => {},
  };
};

/**
 * A device with nobody signed in, at time 1,000,000 and session revision 1. The service reads
 * `time`, `revision` and `user` through closures, so `wait` and `switchTo` take effect on a
 * service that is already running.
 */
function setUp() {
  let time = 1_000_000;
  let revision = 1;
  let user: Partial<AuthUser> | null = null;
  const secureStore = memory();
  const exchanges: object[] = [];
  const answers: Record<string, unknown> = {
    '/auth/social/start': { authorizationUrl: page, state: 's1' },
    '/auth/social/exchange': { user: { id: 'ada' } },
  };
  const browser = { url: 'pexor://social-login?state=s1&socialTicket=t1' as string | undefined };
  const loginWithContexts = jest.fn(async (_result: unknown, _owner: unknown) => true);
  const passLock = jest.fn(async (_account: AuthUser) => true);
  const service = createSocialSignIn({
    apiRequest: async (path, options) => {
      if (path === '/auth/social/exchange') exchanges.push(options!.body as object);
      // Looked up at the time of the request, so a test may replace an answer between two calls.
      // An object stands for success; a string is the message of a refusal with code 1.
      const answer = answers[path];
      return typeof answer === 'string'
        ? { code: 1, message: answer, data: null as never }
        : { code: 0, message: 'ok', data: answer as never };
    },
    environment,
    secureStore,
    session: {
      getAccessToken: async () => (user ? 'token' : null),
      getAuthUser: async () => user as AuthUser | null,
      loginWithContexts,
    },
    getSessionSnapshot: () => ({ revision, pending: false, poisoned: false }),
    passLock,
    random: {
      // Fixed bytes make the verifier the same in each run. Three bytes of 251 read "+/v7" in
      // plain Base64 and "-_v7" in the URL alphabet, so the pattern in the first test would notice
      // the wrong one.
      bytes: (count) => new Uint8Array(count).fill(251),
      sha256Base64Url: async (text) => `digest of ${text}`,
    },
    browserSession: {
      // A test sets `url` to undefined to play a person who closes the browser.
      open: async () => (browser.url ? { type: 'returned', url: browser.url } : { type: 'closed' }),
    },
    signInWithGoogle: async () => 'identity',
    now: () => time,
  });
  return {
    ...service,
    answers,
    browser,
    exchanges,
    secureStore,
    loginWithContexts,
    passLock,
    wait: (milliseconds: number) => (time += milliseconds),
    switchTo(next: string) {
      user = { id: next };
      revision += 2;
    },
  };
}

test('a ticket becomes a session, with the proof that only this device knows', async () => {
  const { startSocial, finishSocial, exchanges, secureStore, loginWithContexts } = setUp();
  const { state, socialTicket } = await startSocial('facebook');
  // Two screens finish the same sign-in at once. The single entry expected in `exchanges` shows
  // that they shared one request.
  await Promise.all([finishSocial(state, socialTicket), finishSocial(state, socialTicket)]);
  // The body also has a `link` of undefined, which `toEqual` ignores.
  expect(exchanges).toEqual([
    { ticket: 't1', verifier: expect.stringMatching(/^[\w-]{43}$/), createAccount: false },
  ]);
  expect(loginWithContexts).toHaveBeenCalledWith(expect.anything(), { token: null, revision: 1 });
  expect(secureStore.kept.size).toBe(0);
});

test('a provider opens no locked account to a stranger with the phone in hand', async () => {
  const { startSocial, finishSocial, loginWithContexts, passLock } = setUp();
  // The lock can only be asked after the exchange, whose answer tells whose account it is. A
  // refusal must then stop the login itself.
  passLock.mockResolvedValue(false);
  const { state, socialTicket } = await startSocial('facebook');
  await expect(finishSocial(state, socialTicket)).rejects.toThrow('SOCIAL_CANCELLED');
  expect(passLock).toHaveBeenCalledWith({ id: 'ada' });
  expect(loginWithContexts).not.toHaveBeenCalled();
});

// The first three rows break one condition each: the state, the path and the scheme. The fourth
// link has a ticket and an error, and the error wins.
test.each([
  ['pexor://social-login?state=s2&socialTicket=t1', 'SOCIAL_EXPIRED'],
  ['pexor://social-login/x?state=s1&socialTicket=t1', 'SOCIAL_EXPIRED'],
  ['https://social-login?state=s1&socialTicket=t1', 'SOCIAL_EXPIRED'],
  ['pexor://social-login?state=s1&socialTicket=t1&socialError=denied', 'SOCIAL_PROVIDER_FAILED'],
  ['pexor://social-login?state=s1', 'SOCIAL_INVALID_IDENTITY'],
  [undefined, 'SOCIAL_CANCELLED'],
])('a browser that comes back with %s ends as %s', async (url, message) => {
  const { startSocial, browser } = setUp();
  browser.url = url;
  await expect(startSocial('apple')).rejects.toThrow(message);
});

// The right path on a foreign host, then the right host with another path: either half of the
// address check has to refuse alone. The empty store shows that it runs before the record is
// written.
test.each(['https://evil.example/api/v1/auth/social/browser', `${baseUrl}/auth/other`])(
  'the browser never opens %s',
  async (authorizationUrl) => {
    const { startSocial, answers, secureStore } = setUp();
    answers['/auth/social/start'] = { authorizationUrl, state: 's1' };
    await expect(startSocial('apple')).rejects.toThrow('SOCIAL_EXPIRED');
    expect(secureStore.kept.size).toBe(0);
  },
);

test('who leaves before the provider’s page opens disturbs no other sign-in', async () => {
  const { startSocial, answers, secureStore } = setUp();
  let isActive = true;
  // The getter runs when the fake request reads its answer, so the person leaves while the start
  // is under way. `step` notices this before `remember` could replace the record of another
  // sign-in.
  Object.defineProperty(answers, '/auth/social/start', {
    get() {
      isActive = false;
      return { authorizationUrl: page, state: 's2' };
    },
  });
  await expect(startSocial('apple', undefined, () => isActive)).rejects.toThrow('SOCIAL_EXPIRED');
  expect(secureStore.kept.size).toBe(0);
});

test('a sign-in lasts ten minutes and ends with a change of account', async () => {
  const first = setUp();
  await first.startSocial('facebook');
  // The limit is inclusive: 600,000 ms after the start still works, and one more is too late.
  first.wait(600_000);
  await expect(first.finishSocial('s1', 't1')).resolves.toBeDefined();

  const late = setUp();
  await late.startSocial('facebook');
  late.wait(600_001);
  await expect(late.finishSocial('s1', 't1')).rejects.toThrow('SOCIAL_EXPIRED');

  const switched = setUp();
  await switched.startSocial('facebook');
  // `finish` binds to the session it finds, so the new revision alone would not stop it. The
  // stored owner does: it is null, while 'ben' is signed in now. This is seen before any exchange
  // is sent.
  switched.switchTo('ben');
  await expect(switched.finishSocial('s1', 't1')).rejects.toThrow('SOCIAL_EXPIRED');
  expect(switched.exchanges).toHaveLength(0);
});

test('an account to choose or another account keeps the sign-in open for a second try', async () => {
  const { startSocial, finishSocial, answers, exchanges, loginWithContexts } = setUp();
  await startSocial('facebook', 'ben');
  answers['/auth/social/exchange'] = 'SOCIAL_CHOOSE_ACCOUNT';
  await expect(finishSocial('s1', 't1')).rejects.toThrow('SOCIAL_CHOOSE_ACCOUNT');
  // The same state and ticket find the first call's rejected result in the shared map, hence one
  // exchange for two calls.
  await expect(finishSocial('s1', 't1')).rejects.toThrow('SOCIAL_CHOOSE_ACCOUNT');
  expect(exchanges).toHaveLength(1);
  answers['/auth/social/exchange'] = { user: { id: 'ada' } } as Partial<LoginResult>;
  // A choice of account skips the shared map and sends a new exchange. That it gets as far as the
  // mismatch, 'ada' instead of the expected 'ben', shows that the record outlived the earlier
  // refusal.
  await expect(finishSocial('s1', 't1', { createAccount: true })).rejects.toThrow(
    'SOCIAL_ACCOUNT_MISMATCH',
  );
  expect(loginWithContexts).not.toHaveBeenCalled();
});

describe('the offered providers', () => {
  const day = 86_400_000;
  const setUpCapabilities = () => {
    let time = 5 * day;
    const server: { data?: unknown } = {};
    const socialProviders = createSocialCapabilities({
      apiRequest: async () => {
        // Deleting `data` takes the server offline for the following calls.
        if (!server.data) throw new Error('offline');
        return { code: 0, message: 'ok', data: server.data as never };
      },
      environment,
      plainStore: memory(),
      now: () => time,
    });
    return { socialProviders, server, wait: (milliseconds: number) => (time += milliseconds) };
  };

  // The answer is stored at the starting time, then the clock moves by `age`. One millisecond
  // short of a day is served, a full day is not, and -1 plays a clock that was set back.
  test.each([
    [day - 1, true],
    [day, false],
    [-1, false],
  ])('serve from the cache %s ms later: %s', async (age, isServed) => {
    const { socialProviders, server, wait } = setUpCapabilities();
    server.data = { providers: ['apple'] };
    await socialProviders();
    delete server.data;
    wait(age);
    const answer = socialProviders();
    if (isServed) await expect(answer).resolves.toMatchObject({ cached: true });
    else await expect(answer).rejects.toThrow('offline');
  });

  // The answer reaches the caller unchanged, but its unknown name keeps it out of the store, so
  // the next failure has nothing to fall back on.
  test('are not kept when one of them is unknown', async () => {
    const { socialProviders, server } = setUpCapabilities();
    server.data = { providers: ['apple', 'other'] };
    await expect(socialProviders()).resolves.toMatchObject({ data: server.data });
    delete server.data;
    await expect(socialProviders()).rejects.toThrow('offline');
  });
});
