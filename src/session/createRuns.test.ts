import { createTestSession, createWaits } from './session.testing';

async function setUp() {
  const session = createTestSession();
  await session.signInAs('ada');
  return { ...session, runs: session.createRuns(), moneyRuns: session.createFinancialRuns() };
}
type Session = Awaited<ReturnType<typeof setUp>>;

test.each<[string, (session: Session) => unknown]>([
  ['a sign-in', ({ signInAs }) => signInAs('ben')],
  ['a sign-out', ({ authStore }) => authStore.logout()],
  [
    'a change of server',
    ({ environment, secrets }) => {
      secrets.set('server_env', 'staging');
      return environment.initServerEnv();
    },
  ],
  ['newer work', ({ runs, moneyRuns }) => Promise.all([runs.begin(), moneyRuns.begin()])],
  ['a cancel', ({ runs, moneyRuns }) => [runs.cancel(), moneyRuns.cancel()]],
  [
    'a token that was exchanged',
    ({ secrets }) => secrets.set('auth.production.accessToken', 'ben/access/9'),
  ],
])('work goes stale after %s', async (_, happen) => {
  const session = await setUp();
  const run = await session.runs.begin();
  const moneyRun = await session.moneyRuns.begin();
  expect(moneyRun.owner).toMatchObject({ publicId: 'ada' });
  expect([await run.isCurrent(), await moneyRun.isCurrent()]).toEqual([true, true]);
  await happen(session);
  expect([await run.isCurrent(), await moneyRun.isCurrent()]).toEqual([false, false]);
});

test('work that begins during a sign-in belongs to the new account', async () => {
  const { runs, signInAs } = await setUp();
  const signingIn = signInAs('ben');
  const run = await runs.begin();
  await signingIn;
  expect(run.owner?.token).toContain('ben');
  expect(await run.isCurrent()).toBe(true);
});

test('a token renewed while the server confirms the wallet does not look like a sign-out', async () => {
  const waits = createWaits();
  const { signInAs, secrets, authStore, createFinancialRuns } = createTestSession(waits);
  await signInAs('ada');
  secrets.delete('auth.production.financialSessionBinding');
  const confirming = waits.hold('/auth/whoami');
  const beginning = createFinancialRuns().begin();
  expect(await authStore.refreshSession()).toBe(true);
  confirming();
  expect((await beginning).owner).toMatchObject({ publicId: 'ada' });
});

test('work with money gives up on a session that never rests', async () => {
  const session = createTestSession({
    pause: async ({ name }) => {
      if (name === '/auth/whoami') session.publishSessionSnapshot({ moved: 1 });
    },
  });
  await session.signInAs('ada');
  session.secrets.delete('auth.production.financialSessionBinding');
  expect((await session.createFinancialRuns().begin()).owner).toBeNull();
});

test('work of somebody who is not signed in is current until they are', async () => {
  const { createRuns, signInAs } = createTestSession();
  const run = await createRuns().begin();
  expect([run.owner, await run.isCurrent()]).toEqual([null, true]);
  await signInAs('ada');
  expect(await run.isCurrent()).toBe(false);
});
