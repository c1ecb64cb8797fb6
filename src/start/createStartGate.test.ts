/*
 * Drives the start gate with a session held in memory and a list of prepared prompt answers, then
 * reads the outcome from the gate's snapshot. Each test builds its own gate through `setUp`,
 * because a gate keeps its session refresh, its lock decision and its count of failures from one
 * `enter` to the next. Time is faked, so a limit runs out only where a test advances the clock.
 */
import type { PromptResult } from '@/session/biometricUnlock';

import { createStartGate, type StartGateDependencies } from './createStartGate';

jest.mock('@/platform/biometrics', () => ({ biometrics: {} }));
jest.mock('@/platform/plainStore', () => ({ plainStore: {} }));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const cancelled: PromptResult = { success: false, error: 'user_cancel' };

function setUp({
  isLoggedIn = true,
  isLockWanted = false,
  prompts = [] as PromptResult[],
  ...changes
}: {
  isLoggedIn?: boolean;
  isLockWanted?: boolean;
  prompts?: PromptResult[];
  session?: Partial<StartGateDependencies['session']>;
  prepare?: () => Promise<void>;
} = {}) {
  // Shared by the session's answers: `logout` clears it, so `isLoggedIn` then finds no token and
  // `hasEnded` turns true.
  let isStored = isLoggedIn;
  const session = {
    isLoggedIn: async () => isStored,
    refreshSession: jest.fn(async () => true),
    logout: jest.fn(async () => void (isStored = false)),
    isBroken: async () => false,
    hasEnded: async () => !isStored,
    ...changes.session,
  };
  // Answers are used up in order, and after the last one the person keeps cancelling; an empty
  // list is somebody who never unlocks.
  const prompt = jest.fn(async () => prompts.shift() ?? cancelled);
  const gate = createStartGate({
    prepare: changes.prepare ?? (async () => {}),
    refreshLabels: () => {},
    recoverClipboardClaim: () => {},
    session,
    isLockWanted: async () => isLockWanted,
    prompt,
  });
  return { gate, session, prompt };
}

test.each([
  ['signed out on the tabs', { isLoggedIn: false }, '(tabs)', { redirectTo: '/init' }],
  ['signed out on a gift page', { isLoggedIn: false }, 'g', { isAuthorized: false }],
  ['signed in on the tabs', {}, '(tabs)', { isAuthorized: true }],
  [
    'signed in, with a storage that fails for a moment after the refresh',
    { session: { isBroken: async () => Promise.reject(new Error('disk')) } },
    '(tabs)',
    { isAuthorized: true },
  ],
  ['signed in on a public page', { isLockWanted: true }, 'login', { isAuthorized: false }],
  [
    'no biometrics on the device any more',
    { isLockWanted: true, prompts: [{ success: false as const, error: 'not_enrolled' as const }] },
    '(tabs)',
    { isLocked: false, redirectTo: '/login' },
  ],
  [
    'a storage that fails',
    { prepare: async () => Promise.reject(new Error('disk')) },
    '(tabs)',
    {
      isAuthorized: false,
      redirectTo: '/login',
    },
  ],
])('%s', async (_title, situation, segment, expected) => {
  // The failing storage makes `enter` log a warning, which would clutter the output.
  jest.spyOn(console, 'warn').mockImplementation();
  const { gate } = setUp(situation);
  await gate.enter(segment);
  expect(gate.getSnapshot()).toMatchObject({ isReady: true, ...expected });
});

test('two refusals leave a third try', async () => {
  const { gate, session } = setUp({
    isLockWanted: true,
    prompts: [cancelled, cancelled, { success: true }],
  });
  // This pass asks once and counts failure 1; the retries below bring failure 2 and then the
  // success.
  await gate.enter('(tabs)');
  expect(gate.getSnapshot()).toMatchObject({ isLocked: true, isAuthorized: false });
  await gate.retryBiometricUnlock();
  expect(session.logout).not.toHaveBeenCalled();
  await gate.retryBiometricUnlock();
  expect(gate.getSnapshot()).toMatchObject({ isLocked: false, isAuthorized: true });
});

test('after three failures nothing is left to unlock', async () => {
  const { gate, session } = setUp({ isLockWanted: true });
  await gate.enter('(tabs)');
  await gate.retryBiometricUnlock();
  await gate.retryBiometricUnlock();
  // One failure comes from `enter` and two from the retries; the third signs out.
  expect(session.logout).toHaveBeenCalledTimes(1);
  expect(gate.getSnapshot()).toMatchObject({ isLocked: false, redirectTo: '/login' });
});

test('the app locks and renews its session once, not at every change of the route', async () => {
  const { gate, session, prompt } = setUp({ isLockWanted: true, prompts: [{ success: true }] });
  // The second call overtakes the first while that still waits for `prepare`, so only one pass
  // gets as far as the refresh and the prompt. The `enter` after it runs in full but reuses both
  // results.
  await Promise.all([gate.enter('(tabs)'), gate.enter('transfer')]);
  await gate.enter('(tabs)');
  expect(prompt).toHaveBeenCalledTimes(1);
  expect(session.refreshSession).toHaveBeenCalledTimes(1);
  expect(gate.getSnapshot().isAuthorized).toBe(true);
});

test('a start that a browser entered before its first drawing is not gone through again', async () => {
  const prepare = jest.fn(async () => {});
  const { gate } = setUp({ isLoggedIn: false, prepare });
  // The first `enter` takes over this preparation instead of starting another.
  void gate.prepareAhead();
  await gate.enter('init');
  void gate.prepareAhead(); // the first page is there now
  await gate.enter('init');
  expect(prepare).toHaveBeenCalledTimes(1);
});

test('a sign-out that fails leaves the app locked, not open', async () => {
  const { gate } = setUp({
    isLockWanted: true,
    prompts: [{ success: false, error: 'not_available' }],
    session: { logout: async () => Promise.reject(new Error('disk')) },
  });
  await gate.enter('(tabs)');
  expect(gate.getSnapshot()).toMatchObject({ isLocked: true, isAuthorized: false });
  // The rejection reaches the caller before the gate changes its state, so the lock stays.
  await expect(gate.logoutFromBiometricLock()).rejects.toThrow('disk');
  expect(gate.getSnapshot().isLocked).toBe(true);
});

test('a session left in doubt by a killed app ends at the sign-in', async () => {
  const { gate, session } = setUp({ session: { isBroken: async () => true } });
  // The sign-out happens inside the refresh and outdates this pass, which then stops before it
  // would decide about the lock.
  await gate.enter('(tabs)');
  expect(session.logout).toHaveBeenCalledTimes(1);
  expect(gate.getSnapshot()).toMatchObject({ isReady: true, redirectTo: '/login' });
});

test('a refused token leads from signed-in pages to the sign-in, and from the sign-in nowhere', async () => {
  const { gate, session } = setUp();
  await gate.enter('(tabs)');
  await gate.checkSession();
  expect(gate.getSnapshot()).toMatchObject({ isAuthorized: true });

  // Signs out behind the gate's back: the snapshot stays authorized until `checkSession` asks.
  await session.logout();
  await gate.checkSession();
  expect(gate.getSnapshot()).toMatchObject({ isAuthorized: false, redirectTo: '/login' });
  await gate.enter('login');
  await gate.checkSession();
  expect(gate.getSnapshot()).toMatchObject({ isReady: true, redirectTo: undefined });
});

test('a server that never answers does not hold the app back', async () => {
  const { gate } = setUp({ session: { refreshSession: () => new Promise<never>(() => {}) } });
  const entered = gate.enter('(tabs)');
  // The refresh may take 4000 ms: one millisecond earlier the gate still waits, then it goes on
  // with the stored token.
  await jest.advanceTimersByTimeAsync(3999);
  expect(gate.getSnapshot().isReady).toBe(false);
  await jest.advanceTimersByTimeAsync(1);
  await entered;
  expect(gate.getSnapshot().isAuthorized).toBe(true);
});

test('a session found broken late ends under the lock, too, and leaves nothing locked', async () => {
  // Takes the refresh's `resolve`, so that the test can answer after the gate has stopped waiting.
  let answer = (_isRenewed: boolean) => {};
  const { gate } = setUp({
    isLockWanted: true,
    session: {
      refreshSession: () => new Promise((resolve) => (answer = resolve)),
      isBroken: async () => true,
    },
  });
  const entered = gate.enter('(tabs)');
  await jest.advanceTimersByTimeAsync(4000);
  await entered;
  expect(gate.getSnapshot().isLocked).toBe(true);

  answer(false);
  // Moves no time, but lets the promises behind the late answer run through to the sign-out.
  await jest.advanceTimersByTimeAsync(0);
  expect(gate.getSnapshot()).toMatchObject({ isLocked: false, redirectTo: '/login' });
  // The sign-out also replaced the remembered 'locked' decision; otherwise this pass would lock
  // the app again.
  await gate.enter('login');
  expect(gate.getSnapshot()).toMatchObject({ isReady: true, isLocked: false });
});

test('whoever was sent to the launch screen may leave it before the gate has settled there', async () => {
  const prepare = jest
    .fn()
    .mockResolvedValueOnce(undefined)
    .mockReturnValue(new Promise(() => {}));
  const { gate } = setUp({ isLoggedIn: false, prepare });
  await gate.enter('(tabs)');
  expect(gate.getSnapshot().redirectTo).toBe('/init');
  // Not awaited, as this second preparation never ends: the redirect has to go before `enter`
  // first waits.
  void gate.enter('init');
  expect(gate.getSnapshot().redirectTo).toBeUndefined();
});
