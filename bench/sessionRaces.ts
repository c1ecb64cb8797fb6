// Looks for races in the session: random sign-ins, switches, renewals, sign-outs, requests, storage
// failures and restarts, with their steps interleaved at random. Every seed is repeatable:
//   npx tsx bench/sessionRaces.ts [--count 100000] [--seed 1]
// With --count 1 it also tells what happened, step by step.
import { createSeededRandom, type SeededRandom } from '../src/session/seededRandom.testing';
import { createTestSession, testAccount, type Pause } from '../src/session/session.testing';
import type { AccountOwner } from '../src/session/types';
import { createBadgeLoop } from '../src/start/badges/createBadgeLoop';
import { isTold, searchSeeds } from './searchSeeds';

const tell = (text: string) => void (isTold && console.log(text));

const ACCOUNTS = ['ada', 'ben', 'eve'];
const SCOPE = 'auth.production.';

// Time-outs show as failed requests here; real timers would only keep finished runs in memory.
Object.assign(globalThis, { setTimeout: () => 0, clearTimeout: () => {} });
// Failures are part of the search here, and their warnings would flood the output.
if (!isTold) console.warn = console.error = () => {};

/**
 * What outlives a restart. `starts` counts the runs so far, so that each run can number its tokens
 * from a different place.
 */
type Device = { secrets: Map<string, string>; records: Map<string, string>; starts: number };

/** A device on which ada is signed in and everybody is saved. */
function createDevice(stored: { isLoginRemembered: boolean; isBound: boolean }): Device {
  // Text is stored as it is, everything else as JSON, under the prefix that the checks below read
  // with.
  const scoped = (items: Record<string, unknown>) =>
    new Map(
      Object.entries(items).map(([key, value]) => [
        SCOPE + key,
        typeof value === 'string' ? value : JSON.stringify(value),
      ]),
    );
  const { user, contexts } = testAccount('ada');
  const { id: userId, walletAddress } = user;
  // The name before the first slash tells whose token it is; `nameOf` depends on that.
  const tokensOf = (name: string) => ({
    accessToken: `${name}/access/0`,
    refreshToken: `${name}/refresh/0`,
  });
  const { accessToken, refreshToken } = tokensOf('ada');
  return {
    starts: 0,
    secrets: scoped({
      accessToken,
      refreshToken,
      ...(stored.isBound && {
        financialSessionBinding: { userId, token: accessToken, walletAddress },
      }),
      ...(stored.isLoginRemembered && {
        rememberedLogin: { email: user.email, password: 'secret' },
      }),
      ...Object.fromEntries(ACCOUNTS.map((name) => [`acctTokens.${name}`, tokensOf(name)])),
    }),
    records: scoped({
      authUser: user,
      authContexts: contexts,
      activeContextId: 'personal',
      userDid: walletAddress,
      savedAccounts: ACCOUNTS.map((name) => testAccount(name).user),
    }),
  };
}

/**
 * A step that the app is held at until the main loop calls `end` or `fail`.
 */
type Wait = Parameters<Pause>[0] & {
  isSlow: boolean;
  end: () => void;
  fail: (error: Error) => void;
};

/** One run of the app on a device. Whatever breaks a rule is reported. */
function startApp(
  device: Device,
  random: SeededRandom,
  mayFail: boolean,
  report: (text: string) => void,
) {
  /** Waits for storage and server, ended in the order that the seed gives. */
  const waits: Wait[] = [];
  // About 60 of 100 storage steps go through at once; the others, and all requests, line up in
  // `waits`. Without that mix, storage would either never be overtaken or slow down every run.
  const pause: Pause = ({ kind, name }) =>
    kind === 'storage' && random.chance(0.6)
      ? Promise.resolve()
      : new Promise((end, fail) => {
          // A slow answer outlasts a whole sign-in.
          waits.push({ kind, name, end, fail, isSlow: kind === 'request' && random.chance(0.3) });
        });

  // Copies, so that what an earlier app still writes after a restart stays in its own maps. The
  // copy also leaves behind the `delete` that was replaced on the old map.
  const secrets = new Map(device.secrets);
  const records = new Map(device.records);
  let time = 0;
  const session = createTestSession({
    pause,
    // Time moves only when somebody asks for it, mostly by 1, and by 70,000 in about a fifth of
    // the calls, so that things can expire without real waiting.
    now: () => (time += random.chance(0.2) ? 70_000 : 1),
    stored: { secrets, records },
    tokensIssued: device.starts * 1000, // no token of an earlier start comes again
  });
  const { authStore, accountScreens, getSessionSnapshot, server } = session;
  // Reads the map directly, without a pause, so a check sees the state of this very moment.
  const storedToken = () => secrets.get(`${SCOPE}accessToken`);
  const nameOf = (token?: string) => token?.split('/')[0];

  // Tokens that the server was told to refuse, noted by `askWithRefusedToken`.
  const refusedTokens = new Set<string>();
  /** Tokens that no renewal has just brought. */
  const mustBeRenewed = new Set([storedToken()]);
  const { signIn } = server;
  // Notes tokens from a sign-in. If one of them is refused while a refresh token is stored, the
  // app has to renew it, not sign out.
  server.signIn = (name) => {
    const answer = signIn(name);
    mustBeRenewed.add(answer.accessToken);
    return answer;
  };
  /** A sign-in that was cut off may have left nothing to renew it with. */
  const mayRefusalSignOut = (token: string) =>
    refusedTokens.has(token) && !(mustBeRenewed.has(token) && secrets.has(`${SCOPE}refreshToken`));
  // Once a run has asked to sign out or unlock, this stays true until its end, as the removal may
  // come much later than the action.
  let mayLoseToken = mayFail;
  secrets.delete = (key) => {
    // Read before the removal; afterwards the token could no longer be named.
    const token = key === `${SCOPE}accessToken` ? storedToken() : undefined;
    if (token && !mayLoseToken && !mayRefusalSignOut(token)) {
      report(`${token} was removed, though it lives or can be renewed`);
    }
    // `secrets.delete` is this very function by now, so the original is taken from the prototype.
    return Map.prototype.delete.call(secrets, key);
  };

  /** Who could be proven at which revision: nobody while the stored parts are of several accounts. */
  const provable = new Map<number, string>();
  /** Data that a feature keeps until a logout hook tells it to drop them. */
  let cached: string | undefined;
  session.registerLogoutHook(() => (cached = undefined));

  function whenAtRest() {
    const token = storedToken();
    const user = JSON.parse(records.get(`${SCOPE}authUser`) ?? '{}');
    // Token, user and contexts are stored in separate steps. They count as one account only when
    // they all belong together and no change is marked as pending.
    const isWhole =
      token !== undefined &&
      user.publicId === nameOf(token) &&
      records.get(`${SCOPE}authContexts`)?.includes(user.walletAddress) &&
      !secrets.has(`${SCOPE}authSessionPending`);
    // `rename` gives an account its own name, so any other nickname was written to the wrong
    // account.
    if (user.nickname && user.nickname !== user.publicId) {
      report(`${user.publicId} is called ${user.nickname}`);
    }
    const { revision, poisoned } = getSessionSnapshot();
    // A poisoned revision is not noted, so a proof taken at it is reported by `checkProof`.
    if (isWhole && !poisoned) provable.set(revision, token);
    if (token && !poisoned && cached && cached !== nameOf(token)) {
      report(`${nameOf(token)} is signed in over data of ${cached}`);
    }
  }
  // The first state has to be noted too, as the subscription tells only of later ones.
  whenAtRest();
  session.subscribeSessionOwner(whenAtRest);

  function checkProof({ token, revision }: AccountOwner) {
    // Both have to fit: the right token at a revision where another one was stored is a wrong
    // proof as well.
    if (provable.get(revision) !== token) report(`${token} was proven at revision ${revision}`);
  }

  let running = 0;
  let started = 0;

  async function takeProofs() {
    const owner = await authStore.getAccountOwner({ settled: random.chance(0.5) });
    if (owner) checkProof(owner);
    const money = await authStore.prepareFinancialSession();
    if (!money) return;
    checkProof(money);
    if (money.publicId !== nameOf(money.token)) report('a financial session mixes two accounts');
  }

  async function request() {
    // Screens, rest and token are noted before the request leaves, to compare its answer with the
    // moment of asking.
    const screens = accountScreens.getSnapshot();
    const isAtRest = !getSessionSnapshot().pending;
    const asking = nameOf(storedToken());
    const { data } = await session.apiRequest<{ account: string }>('/consumer/profile');
    tell(`  answer for ${data.account}`);
    cached = data.account;
    // A request sent while the session is changing may be answered for either account, so only one
    // sent at rest is judged.
    if (isAtRest && data.account !== asking) report(`${asking} got an answer for ${data.account}`);
    await authStore.waitForSessionSettled();
    const shown = nameOf(storedToken());
    const isStillShown = accountScreens.isCurrent(screens) && !getSessionSnapshot().pending;
    // An answer may come too late, as long as the screens that asked for it are gone. If they are
    // still current, its account must be the one signed in.
    if (isStillShown && shown && shown !== data.account) {
      report(`the screens of ${shown} keep an answer for ${data.account}`);
    }
  }

  async function signOut(end: 'logout' | 'purge') {
    // Set before the first wait, because the token may go at any time from here on.
    mayLoseToken = true;
    const owner = await authStore.getAccountOwner();
    await (owner ? authStore[end](owner) : authStore.logout());
  }

  async function switchAccount(name: string) {
    const isSaved =
      secrets.has(`${SCOPE}acctTokens.${name}`) &&
      records.get(`${SCOPE}savedAccounts`)?.includes(`"publicId":"${name}"`);
    // `start` has already counted this switch, so 1 means that nothing else runs. Only then,
    // without failures and with the account saved, is a refusal certainly wrong.
    const isPossible = isSaved && !mayFail && running === 1 && !getSessionSnapshot().pending;
    const startedBefore = started;
    const result = await authStore.switchToAccount(name);
    // An action that began meanwhile may have refused the switch rightly: if `started` went from 4
    // to 5, the result is not judged.
    const isDisturbed = started > startedBefore;
    if (isPossible && !isDisturbed && result !== 'ok') report(`the switch to ${name} was refused`);
  }

  // The main loop picks from these names. `request` and `takeProofs` stand here twice, which
  // doubles their chance and lets them overlap with themselves.
  const actions = {
    signIn: () => session.signInAs(random.pick(ACCOUNTS)),
    async signInUnlessChanged() {
      const { revision } = getSessionSnapshot();
      const token = await authStore.getAccessToken();
      const attempt = server.signIn(random.pick(ACCOUNTS));
      // Compared before the attempt is handed over with the old revision and token. If the session
      // has moved on by then, the store has to turn the attempt down.
      const isStale = getSessionSnapshot().revision !== revision;
      await authStore.loginWithContexts(attempt, { revision, token });
      if (isStale && storedToken() === attempt.accessToken) report('a stale sign-in was stored');
    },
    switchAccount: () => switchAccount(random.pick(ACCOUNTS)),
    async chooseWallet() {
      const owner = await authStore.getAccountOwner();
      if (owner) await authStore.setActiveContextId('personal', owner);
    },
    async rename() {
      const owner = await authStore.getAccountOwner();
      // Its own name, so a correct rename changes nothing that `whenAtRest` would report.
      const nickname = nameOf(owner?.token);
      if (owner) await authStore.updateCurrentAccountUser({ nickname }, owner);
    },
    refresh: () => authStore.refreshSession(),
    async unlock() {
      mayLoseToken = true;
      if (!(await authStore.getAccountOwner({ settled: true }))) await authStore.logout();
      await authStore.refreshSession();
    },
    logout: () => signOut('logout'),
    purge: () => signOut('purge'),
    async askWithRefusedToken() {
      const token = storedToken();
      if (!token) return;
      // Noted before the request, so that a sign-out caused by the refusal is not reported as a
      // lost token.
      refusedTokens.add(token);
      server.revoke(token);
      await request();
    },
    request,
    requestAgain: request,
    takeProofs,
    takeProofsAgain: takeProofs,
  };

  // As the tabs do beside everything else.
  const badgeLoop = createBadgeLoop({
    session: authStore,
    countUnreadMessages: async () => 0,
    // Goes through the session like any request, so it waits in `waits` and meets the same changes
    // of account.
    fetchBadges: ({ token, environment }) =>
      session.apiRequest('/push/badge', { token, environment }),
    publish: () => {},
    setAppIconBadge: async () => {},
  });
  session.subscribeSessionChanges(badgeLoop.reset);
  session.registerLogoutHook(badgeLoop.reset);
  badgeLoop.reset();

  return {
    device: { secrets, records, starts: device.starts + 1 },
    waits,
    isResting: () => running === 0,
    // An action that never ended counts, and so does a session that stays pending without one.
    isStuck: () => running > 0 || getSessionSnapshot().pending,
    async checkPayments() {
      const token = storedToken();
      // A token that was refused, or a run with failures, may rightly be unable to pay.
      const isHealthy = token && !mayFail && !refusedTokens.has(token);
      if (!isHealthy || provable.get(getSessionSnapshot().revision) !== token) return;
      if (!(await authStore.prepareFinancialSession())) report(`${token} can't pay`);
    },
    start(name: keyof typeof actions) {
      tell(name);
      running += 1;
      started += 1;
      const end = () => {
        running -= 1;
        tell(`  ${name} ended`);
      };
      // Both outcomes lower `running`; otherwise one refusal would make the run look stuck.
      actions[name]().then(end, end); // refusals and stale proofs are answers here
    },
    actions: Object.keys(actions) as (keyof typeof actions)[],
  };
}

async function findRace(seed: number): Promise<string | undefined> {
  // The only source of chance in a run. One more or one fewer draw anywhere shifts all later ones,
  // so a seed then tells another story.
  const random = createSeededRandom(seed);
  const reports: string[] = [];
  const report = (text: string) => void reports.push(text);
  // Two of the four entries are 0, as the strictest checks need runs without failures.
  const failureShare = random.pick([0, 0, 0.01, 0.05]);
  const start = (device: Device) => startApp(device, random, failureShare > 0, report);

  let app = start(
    createDevice({ isLoginRemembered: random.chance(0.5), isBound: random.chance(0.5) }),
  );
  let toStart = 3 + random.below(5);
  // Operations take some turns between two waits; after this many without any, they hang.
  for (let idleTurns = 0; idleTurns < 5000 && (toStart > 0 || !app.isResting()); idleTurns += 1) {
    // One turn of the microtask queue, in which operations go on until their next wait.
    await null;
    if (toStart > 0 && random.chance(0.1)) {
      idleTurns = 0;
      toStart -= 1;
      if (random.chance(0.1)) {
        tell('the app is stopped and started again');
        // The waits of the old app are dropped unanswered, as if it had been killed in the middle
        // of its work.
        app = start(app.device);
        app.start('refresh');
      } else {
        app.start(random.pick(app.actions));
      }
    } else if (app.waits.length > 0 && random.chance(0.5)) {
      idleTurns = 0;
      const index = random.below(app.waits.length);
      // A slow answer is mostly passed over when drawn, so quicker steps overtake it. The idle
      // count is back at 0 by then, so this does not look like a hang.
      if (app.waits[index]?.isSlow && random.chance(0.97)) continue;
      const [wait] = app.waits.splice(index, 1);
      const isFailing = random.chance(failureShare);
      tell(`    ${wait?.name}${isFailing ? ' failed' : ''}`);
      if (isFailing) wait?.fail(new Error('Out of order'));
      else wait?.end();
    }
  }
  if (!(await comesToRest(app.waits))) report('the badge loop asks for ever');
  else if (app.isStuck()) report('the session is stuck');
  // Not awaited: its own steps line up in `waits`, and only the next line ends them.
  void app.checkPayments();
  await comesToRest(app.waits);
  // The first broken rule is given, as later ones may merely follow from it.
  return reports[0];
}

/**
 * Ends what still runs by itself. Storage answers before any server, and servers in the order of the
 * questions: so two questions that make each other stale never stop.
 */
async function comesToRest(waits: Wait[]) {
  // The badge loop may still ask a few times; after 100 answers without rest it counts as endless.
  for (let answers = 0; answers < 100; answers += 1) {
    for (let idleTurns = 0; idleTurns < 50; idleTurns += 1) {
      await null;
      const index = waits.findIndex(({ kind }) => kind === 'storage');
      // Only after 50 turns in a row without a storage step does the oldest question get its
      // answer.
      if (index < 0) continue;
      idleTurns = 0;
      waits.splice(index, 1)[0]?.end();
    }
    const question = waits.shift();
    if (!question) return true;
    tell(`    ${question.name}`);
    question.end();
  }
  return false;
}

void searchSeeds(findRace);
