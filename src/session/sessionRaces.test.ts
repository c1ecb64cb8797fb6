/*
 * Checks what a session hands out while its writes, renewals and requests overtake one another. A
 * test signs somebody in and, where the order matters, holds or breaks a wait by name, starts the
 * work, and lets it run up to that wait before something newer comes in between. A hold that is
 * never released plays an app that stopped there, and a second session over the same maps plays
 * its restart. Holds have to follow the first sign-in, or they could stop that as well.
 */
import { createTestSession, createWaits } from './session.testing';

/** Somebody is signed in, and every wait can be held or broken. */
async function setUp(name = 'ada') {
  const waits = createWaits();
  const session = createTestSession({ pause: waits.pause });
  await session.signInAs(name);
  return { ...session, waits };
}
type Session = Awaited<ReturnType<typeof setUp>>;
/**
 * Waits and the raw maps go by the full key, whereas `secret` and `record` add this prefix
 * themselves.
 */
const scoped = (key: string) => `auth.production.${key}`;
/**
 * A timer comes after all promise callbacks that are due, so work that waits on promises alone has
 * reached its held step, or its end, by then.
 */
const letEverythingRun = () => new Promise((resolve) => setTimeout(resolve));

test('writes requested together run one after another, and the session is pending meanwhile', async () => {
  const { signInAs, authStore, getSessionSnapshot, secret } = await setUp();
  const { revision } = getSessionSnapshot();
  const first = signInAs('ben');
  const second = signInAs('eve');
  // Long enough for both sign-ins to be counted, while neither has ended. Each moves the revision
  // twice, once when requested and once when done: +2 here and +4 at the end.
  await Promise.resolve();
  expect(getSessionSnapshot()).toEqual({ revision: revision + 2, pending: true, poisoned: false });
  expect(await authStore.getAccountOwner()).toBeNull();

  await Promise.all([first, second]);
  expect(getSessionSnapshot()).toEqual({ revision: revision + 4, pending: false, poisoned: false });
  expect(await authStore.getAccountOwner({ settled: true })).toEqual({
    token: secret('accessToken'),
    revision: revision + 4,
  });
  expect((await authStore.getAuthUser())?.publicId).toBe('eve');
});

test('a write that dies half-way signs out, until the next sign-in', async () => {
  const { signInAs, authStore, getSessionSnapshot, secret, waits } = await setUp();
  waits.break(`set ${scoped('authUser')}`);
  await expect(signInAs('ben')).rejects.toThrow('authUser failed');
  waits.repair();

  expect(getSessionSnapshot()).toMatchObject({ pending: false, poisoned: true });
  expect(['accessToken', 'refreshToken', 'financialSessionBinding'].map(secret)).toEqual(
    [undefined, undefined, undefined], // not even ada's: nobody knows whose data is stored
  );
  // Clearing a token that isn't stored reports false and doesn't take the poison away, as the
  // sign-in below does.
  expect(await authStore.clearAccessToken('any')).toBe(false);
  expect(getSessionSnapshot().poisoned).toBe(true);

  await signInAs('ben');
  expect(await authStore.getFinancialSession()).toMatchObject({ publicId: 'ben' });
});

test('a restart in the middle of a write issues no proof before somebody signs in', async () => {
  const { signInAs, secrets, records, waits } = await setUp();
  waits.hold(`set ${scoped('authUser')}`); // for ever: the phone stops the app here
  void signInAs('ben');
  await letEverythingRun();
  // The proof that the stop came half-way: the user is still ada, the token is already ben's.
  expect(records.get(scoped('authUser'))).toContain('ada');
  expect(secrets.get(scoped('accessToken'))).toContain('ben');

  const restarted = createTestSession({ stored: { secrets, records }, tokensIssued: 100 });
  expect(await restarted.authStore.getAccountOwner({ settled: true })).toBeNull();
  expect(await restarted.authStore.prepareFinancialSession()).toBeNull();
  // The server would accept ben's stored token, so the refusal has to come from the records alone,
  // without a request.
  expect(restarted.server.requests).toEqual([]);
  expect(await restarted.authStore.isSessionBroken()).toBe(true);

  await restarted.signInAs('ben');
  expect(await restarted.authStore.getFinancialSession()).toMatchObject({ publicId: 'ben' });
});

// Each row gives the rest of the title, the step where the app stops, the write it stops in, and
// who comes back, null for nobody. A sign-out keeps the refresh token, so ada can return; the
// sign-in as ben has mixed two accounts by then.
test.each<[string, string, (session: Session) => unknown, object | null]>([
  [
    'brings back whoever was signing out',
    `remove ${scoped('authSessionPending')}`,
    ({ authStore }) => authStore.logout(),
    { publicId: 'ada' },
  ],
  [
    'brings back nobody while half of two accounts is stored',
    `set ${scoped('authContexts')}`,
    ({ signInAs }) => signInAs('ben'),
    null,
  ],
])('after a restart in the middle of a write, unlocking %s', async (_, step, write, unlocked) => {
  const session = await setUp();
  session.waits.hold(step); // for ever
  void write(session);
  await letEverythingRun();

  const { secrets, records } = session;
  const { authStore } = createTestSession({ stored: { secrets, records }, tokensIssued: 100 });
  // An unlock is played as a sign-out followed by `refreshSession`, which has to succeed exactly
  // when the row expects an account.
  await authStore.logout();
  expect(await authStore.refreshSession()).toBe(unlocked !== null);
  const payer = await authStore.prepareFinancialSession();
  expect(payer).toEqual(unlocked && expect.objectContaining(unlocked));
});

test.each(['set accessToken', 'set financialSessionBinding', 'remove authSessionPending'])(
  'a renewal that was stopped at "%s" is made up for by the next one',
  async (step) => {
    const { authStore, secrets, records, waits } = await setUp();
    const [access, key] = step.split(' ');
    waits.hold(`${access} ${scoped(key!)}`); // for ever
    void authStore.refreshSession();
    await letEverythingRun();

    const restarted = createTestSession({ stored: { secrets, records }, tokensIssued: 100 });
    // No proof is issued yet, but unlike a sign-in that stopped, this doesn't count as broken; the
    // next renewal makes it whole.
    expect(await restarted.authStore.getAccountOwner()).toBeNull();
    expect(await restarted.authStore.isSessionBroken()).toBe(false); // it may go on in another window
    expect(await restarted.authStore.refreshSession()).toBe(true);
    expect(await restarted.authStore.isSessionBroken()).toBe(false);
    expect(await restarted.authStore.prepareFinancialSession()).toMatchObject({ publicId: 'ada' });
  },
);

test('after a renewal that was stopped, the app works without the server, too', async () => {
  const { authStore, secrets, records, waits } = await setUp();
  waits.hold(`set ${scoped('financialSessionBinding')}`); // for ever
  void authStore.refreshSession();
  await letEverythingRun();

  // The restarted app has waits of its own. Its renewal never gets an answer, so the owner below
  // can't come from the server and has to rest on what is stored.
  const { pause, ...away } = createWaits();
  away.hold('/auth/refresh');
  const restarted = createTestSession({ stored: { secrets, records }, pause });
  void restarted.authStore.refreshSession();
  await letEverythingRun();
  expect(await restarted.authStore.isSessionBroken()).toBe(false);
  expect(await restarted.authStore.getAccountOwner()).toMatchObject({
    token: restarted.secret('accessToken'),
  });
});

test('a session that cannot be read is not broken', async () => {
  const { authStore, waits } = await setUp();
  // A failed read has to reject: answering true would call a whole session broken, and answering
  // false could hide a broken one.
  waits.break(`get ${scoped('authSessionPending')}`);
  await expect(authStore.isSessionBroken()).rejects.toThrow('failed');
  waits.repair();
  expect(await authStore.isSessionBroken()).toBe(false);
});

test('a wallet confirmed too late leaves the session alone', async () => {
  const { authStore, getSessionSnapshot, secrets, waits } = await setUp();
  // Without the stored binding the session has to ask '/auth/whoami', which gives the test a wait
  // to hold.
  secrets.delete(scoped('financialSessionBinding'));
  const confirming = waits.hold('/auth/whoami');
  const late = authStore.prepareFinancialSession();
  await letEverythingRun();
  expect(await authStore.refreshSession()).toBe(true);
  const renewed = getSessionSnapshot();
  confirming();
  expect(await late).toBeNull();
  expect(getSessionSnapshot()).toBe(renewed); // else whoever asks after each change asks for ever
});

test('an answer that comes after a switch of accounts is not handed over', async () => {
  const { signInAs, authStore, apiRequest, waits } = await setUp();
  await signInAs('ben');
  const answer = waits.hold('/consumer/profile');
  const asked = apiRequest('/consumer/profile');
  await letEverythingRun();
  expect(await authStore.switchToAccount('ada')).toBe('ok');
  answer();
  await expect(asked).rejects.toMatchObject({ code: 'SESSION_CHANGED' });
});

test('a 401 for the old token leaves a new sign-in alone', async () => {
  const { signInAs, authStore, apiRequest, server, secret, waits } = await setUp();
  // The server looks at the token when the request arrives, so the held answer is a 401 for the
  // old token even though a new one is stored when it comes.
  server.revoke(secret('accessToken')!);
  const answer = waits.hold('/consumer/profile');
  const asked = apiRequest('/consumer/profile');
  await letEverythingRun();
  await signInAs('ada');
  answer();
  await expect(asked).rejects.toMatchObject({ code: 'SESSION_CHANGED' });
  expect(await authStore.isLoggedIn()).toBe(true);
});

test('a refused token that cannot be renewed signs out and keeps the rest of the account', async () => {
  const { authStore, apiRequest, server, secret } = await setUp();
  server.revoke(secret('accessToken')!);
  // With its refresh token dead, too, '/auth/refresh' answers 400 and the renewal ends in a
  // sign-out.
  server.revoke(secret('refreshToken')!);
  await expect(apiRequest('/consumer/profile')).rejects.toThrow('Session expired');
  expect(await authStore.isLoggedIn()).toBe(false);
  expect(secret('financialSessionBinding')).toBeUndefined();
  expect((await authStore.getAuthUser())?.publicId).toBe('ada');
});

describe('a token that the server refuses', () => {
  async function setUpRefused() {
    const waits = createWaits();
    let minutes = 0;
    const session = createTestSession({ pause: waits.pause, now: () => minutes * 60_000 });
    await session.signInAs('ada');
    const refuseToken = () => session.server.revoke(session.secret('accessToken')!);
    refuseToken();
    return {
      ...session,
      waits,
      refuseToken,
      // One step is 60,000 ms, and what is remembered about a refused token counts only for less
      // than that, so a single step is enough to have the server asked again.
      passMinute: () => (minutes += 1),
      renewals: () => session.server.requests.filter(({ path }) => path === '/auth/refresh').length,
    };
  }

  test('is renewed once for all who ask, and they get their answers', async () => {
    const { authStore, apiRequest, accountScreens, renewals } = await setUpRefused();
    const screens = accountScreens.getSnapshot();
    const { token } = (await authStore.getAccountOwner())!;
    const answers = await Promise.all([
      apiRequest('/consumer/profile'),
      apiRequest('/consumer/profile', { method: 'POST', body: {} }),
      apiRequest('/consumer/profile', { token }),
    ]);
    expect(answers).toMatchObject(Array(3).fill({ data: { account: 'ada' } }));
    // The old token comes once more after the renewal has ended; its successor is remembered, so
    // no second renewal follows.
    expect(await apiRequest('/late', { token })).toMatchObject({ data: { account: 'ada' } });
    expect(renewals()).toBe(1);
    expect(accountScreens.getSnapshot()).toBe(screens);
    expect(await authStore.getFinancialSession()).toMatchObject({ publicId: 'ada' });
  });

  test('signs out when its successor is refused within a minute, but not later', async () => {
    const { authStore, apiRequest, refuseToken, passMinute, renewals } = await setUpRefused();
    await apiRequest('/consumer/profile');
    passMinute();
    refuseToken();
    await apiRequest('/consumer/profile');
    expect(renewals()).toBe(2);

    // No minute has passed since the second renewal, so its token is already known as one to give
    // up on, and the count stays at 2.
    refuseToken();
    const { token } = (await authStore.getAccountOwner())!;
    // Asked with a token of its own, a request only fails; the same refusal without one signs out.
    await expect(apiRequest('/x', { token })).rejects.toThrow('Session expired');
    expect(await authStore.isLoggedIn()).toBe(true);
    await expect(apiRequest('/x')).rejects.toThrow('Session expired');
    expect(await authStore.isLoggedIn()).toBe(false);
    expect(renewals()).toBe(2);
  });

  test('stays while nobody answers, who is asked once a minute', async () => {
    const { authStore, apiRequest, waits, passMinute, renewals } = await setUpRefused();
    // The request arrives and is counted, but its answer is lost.
    waits.break('/auth/refresh');
    const isRefused = { message: 'common.networkError', status: 401 };
    const send = () => apiRequest('/x', { method: 'POST' });
    await expect(send()).rejects.toMatchObject(isRefused);
    waits.repair();
    // Repairing isn't enough: the open outcome is remembered for a minute, so this request fails
    // without asking and the count stays at 1.
    await expect(send()).rejects.toMatchObject(isRefused);
    expect(await authStore.isLoggedIn()).toBe(true);
    expect(renewals()).toBe(1);
    passMinute();
    expect(await send()).toMatchObject({ data: { account: 'ada' } });
  });

  test.each(['before', 'during'])(
    '%s a switch to another account leaves it alone',
    async (when) => {
      const { signInAs, authStore, apiRequest, waits, refuseToken, renewals } =
        await setUpRefused();
      // Ada's first token is revoked; a new sign-in gives the saved account one that works for the
      // switch back.
      await signInAs('ada');
      await signInAs('ben');
      refuseToken();
      const { token } = (await authStore.getAccountOwner())!;
      const answer = waits.hold('/auth/contexts');
      // Stops readings of the stored token, so the early request can't get past one before the
      // switch has been requested.
      const read = waits.hold('get auth.production.accessToken');
      const ask = () => expect(apiRequest('/x', { token })).rejects.toThrow();
      const asking = when === 'before' ? ask() : undefined;
      await letEverythingRun();
      const switching = authStore.switchToAccount('ada');
      read();
      await letEverythingRun();
      // In the 'during' case the request starts only here, while the switch waits for its
      // contexts.
      await (asking ?? ask());
      answer();
      expect(await switching).toBe('ok');
      expect(renewals()).toBe(0);
    },
  );
});

test('logout hooks run in order inside the write, whatever fails', async () => {
  const { signInAs, registerLogoutHook, getSessionSnapshot } = await setUp();
  const calls: string[] = [];
  jest.spyOn(console, 'error').mockImplementation();
  registerLogoutHook(async () => {
    calls.push('first');
    throw new Error('broken');
  });
  registerLogoutHook(() => {
    calls.push(`second, pending: ${getSessionSnapshot().pending}`);
    // Added while the hooks are running, and still run in the same round.
    registerLogoutHook(() => calls.push('of a screen that opened meanwhile'));
  });
  await signInAs('ben');
  expect(calls).toEqual(['first', 'second, pending: true', 'of a screen that opened meanwhile']);
});

test('the server stays while a write runs; a change makes a poisoned session whole', async () => {
  const { signInAs, environment, getSessionSnapshot, secrets, waits } = await setUp();
  secrets.set('server_env', 'staging');
  const storing = waits.hold(`set ${scoped('userRole')}`);
  const signingIn = signInAs('ben');
  await expect(environment.initServerEnv()).rejects.toThrow('during a session write');
  storing();
  await signingIn;

  waits.break(`set ${scoped('userRole')}`);
  await expect(signInAs('ben')).rejects.toThrow();
  // No write is running any more, only its poison is left, so the change goes through.
  await environment.initServerEnv();
  expect(getSessionSnapshot()).toMatchObject({ pending: false, poisoned: false });
});
