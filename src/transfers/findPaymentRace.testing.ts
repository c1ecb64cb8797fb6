// One random schedule of taps, restarts, lost and altered answers, storage failures and changes of the
// account, against a server in memory: for tests, and for `bench`.
import { apiError, getApiErrorCode } from '@/services/api/apiError';
import type { ApiEnvelope, PaymentAuthorizationRequest } from '@/services/api/types';
import { createSeededRandom } from '@/session/seededRandom.testing';
import type { FinancialSession } from '@/session/types';

import {
  createTestPayments,
  createTestPaymentServer,
  type PaymentPause,
  testAddress,
  testChatTransfer,
  testDraft,
  testOrderDraft,
  testPeople,
  type TestOperation,
  type TestPerson,
  testSessionOf,
  testUuid,
} from './payments.testing';
import type { WalletTransferDraft } from './walletIntents/normalizeWalletTransferDraft';
import { type WalletTransferScope, walletTransferScope } from './walletIntents/walletTransferScope';
import { askingFirst } from './ways/askingFirst';
import { payFriend } from './ways/payFriend';
import { payFromWallet } from './ways/payFromWallet';

/**
 * One thing that is pending until the schedule ends it. `end` lets it succeed and `fail` makes its
 * caller see an error, while `arrive` does the work itself. So a caller can be told of a failure
 * although the work was done.
 */
type Wait = {
  name: string;
  kind: 'storage' | 'request' | 'person' | 'timer';
  end: () => void;
  fail: (error: Error) => void;
  arrive?: () => void;
  /** Only the end of the app ends it. */
  isEndless?: boolean;
};

/**
 * The fields that the checks need from the stored records of both kinds of payment, read straight
 * from the JSON text in storage and not through the engines, whose view of them is under test.
 */
type StoredIntent = {
  idempotencyKey: string;
  stage: string;
  attempts?: unknown;
  messageState?: string;
  order?: { id: string };
};

const SERVERS = ['https://api.example.test/api/v1', 'https://staging.example.test/api/v1'];
const walletDrafts: WalletTransferDraft[] = [
  testDraft,
  testOrderDraft,
  { ...testOrderDraft, recipientOrigin: 'DEFAULT_ISSUER' },
];
const chatDrafts = [testChatTransfer, { ...testChatTransfer, kind: 'GIFT' as const }];

const isPaymentOf =
  ({ idempotencyKey }: StoredIntent) =>
  (operation: TestOperation) =>
    operation.idempotencyKey === idempotencyKey;

/** What broke a rule, in words; nothing when all of them held. */
export async function findPaymentRace(
  seed: number,
  tell: (text: string) => void = () => {},
): Promise<string | undefined> {
  // The random choices below come from this one generator. A draw that is added, dropped or moved
  // changes what the later ones give, so a seed that once showed a broken rule may then show
  // another schedule.
  const random = createSeededRandom(seed);
  const reports: string[] = [];
  const report = (text: string) => {
    tell(`!!! ${text}`);
    reports.push(text);
  };
  // The shares are drawn once and hold for the whole schedule. An entry that stands twice weighs
  // double: two of the three entries for altered answers are 0, which leaves many schedules with
  // honest answers only.
  const [failureShare, alteredShare, refusalShare, hasPin] = [
    random.pick([0, 0.02, 0.1]),
    random.pick([0, 0, 0.1]),
    random.pick([0, 0, 0.2]),
    random.chance(0.8),
  ];

  /** All that is under way, ended in the order that the seed gives. */
  let waits: Wait[] = [];
  /** Requests whose sender has died. */
  let strays: (() => void)[] = [];
  // While this is true, `pause` throws at once. `apps` counts the restarts, so that an action can
  // tell whether it was started before the latest one.
  let isDying = false;
  let apps = 0;

  // The promise's own resolve and reject functions become `end` and `fail`, so the caller stays
  // suspended until somebody takes the entry out of `waits` and calls one of them.
  const waitFor = (work: Pick<Wait, 'name' | 'kind' | 'arrive' | 'isEndless'>) =>
    new Promise<void>((end, fail) => waits.push({ ...work, end, fail }));

  const { setTimeout: realSetTimeout, clearTimeout: realClearTimeout } = globalThis;
  const realNow = Date.now;
  // Timers join the other waits and ring when the schedule picks them, whatever delay was asked
  // for. The entry itself serves as the handle, which is why clearing compares by identity. As
  // these are globals, two schedules must not run at the same time in one process.
  Object.assign(globalThis, {
    setTimeout: (ring: () => void) => {
      const timer: Wait = { name: 'a timer rings', kind: 'timer', end: ring, fail: () => {} };
      waits.push(timer);
      return timer;
    },
    clearTimeout: (timer: Wait) => {
      waits = waits.filter((wait) => wait !== timer);
    },
  });

  const server = createTestPaymentServer(pause);
  const device = {
    session: testSessionOf('alice') as FinancialSession | null,
    stored: new Map<string, string>(),
  };
  let revision = 1;

  /** An app that is being killed gets nothing any more, and changes nothing. */
  async function pause(work: Parameters<PaymentPause>[0]) {
    if (isDying) throw new Error('The app is gone');
    const isEndless = work.name === 'message' && random.chance(0.1); // a silent chat server
    // Requests always stop here. Other work stops in about three of ten cases and otherwise goes
    // straight on, so that quick and slow storage both occur.
    if (work.kind === 'request' || random.chance(0.3)) await waitFor({ ...work, isEndless });
  }

  // What stands in the account's lists, and so could be seen.
  const visible = new Set<string>();
  // What somebody has looked at. Who pays from the wallet sees no chat room, and the other way round.
  const shown = new Set<string>();
  /** Of several entries for one payment, the one that has no number at its end counts, or else the last. */
  function storedIntents(): StoredIntent[] {
    // Keys with a number at the end get 0 and sort first, the others get 1 and sort last. A Map
    // built from pairs keeps the last value for a key: if `book:2` and `book` both hold a payment,
    // the copy from `book` wins.
    const isNumbered = (key: string) => (/:\d+$/.test(key) ? 0 : 1);
    const texts = [...device.stored].sort(([a], [b]) => isNumbered(a) - isNumbered(b));
    const intents = texts.flatMap(
      ([, text]) => (JSON.parse(text) as { intents: StoredIntent[] }).intents,
    );
    return [...new Map(intents.map((intent) => [intent.idempotencyKey, intent])).values()];
  }
  // Adds only what the lists show by themselves. It has to run before an action opens its screen,
  // because the screen copies `visible` at that moment.
  function look() {
    for (const { idempotencyKey, stage, messageState } of storedIntents()) {
      if (stage === 'TERMINAL' || messageState === 'SENT') visible.add(idempotencyKey);
    }
  }

  /** What a new payment must not repeat, by its key: all that nobody could see when they paid. */
  const hidden = new Map<string, string[]>();
  /** The same for what may have been paid the other way, whatever words it has carried. */
  const hiddenElsewhere = new Map<string, string[]>();
  // Two payments are repeats when these texts are equal. The key inside `chat` is blanked, since
  // it differs between any two payments and would hide a repeat.
  const contentOf = (one: TestOperation) =>
    JSON.stringify([
      one.server,
      one.kind,
      one.tokenAddress,
      one.amountCents,
      one.sourceAddress,
      one.targetAddress,
      one.chat && { ...one.chat, idempotencyKey: '' },
    ]);

  /** Payments that people were told weren't made. */
  const denied = new Set<string>();

  // A target may be a user id or a wallet address. Both lead to the same name here, which makes a
  // chat payment comparable with one from the wallet; a target that belongs to none of the test
  // people gives undefined.
  const payeeOf = ({ targetAddress }: TestOperation) =>
    Object.entries(testPeople).find(([, person]) =>
      [person.userId, person.walletAddress].includes(targetAddress),
    )?.[0];
  // Exactly one of the two must be a chat payment. The check for undefined keeps two unknown
  // payees from counting as the same person.
  const isTheSameElsewhere = (one: TestOperation, other: TestOperation) =>
    Boolean(one.chat) !== Boolean(other.chat) &&
    payeeOf(one) !== undefined &&
    payeeOf(one) === payeeOf(other) &&
    one.userId === other.userId &&
    one.server === other.server &&
    one.tokenAddress === other.tokenAddress &&
    one.amountCents === other.amountCents;

  // The rules are checked at the moment money moves, because `denied`, `hidden` and the stored
  // records change afterwards. An earlier payment that has failed is no obstacle, so only the
  // others count as repeated.
  server.beforePayment = (operation) => {
    const { idempotencyKey: key } = operation;
    tell(`  money moves for ${key.slice(-4)}`);
    if (!storedIntents().some(({ idempotencyKey }) => idempotencyKey === key)) {
      report('money moved for a payment that was never written down');
    }
    if (denied.has(key)) report('money moves although somebody has read that it would not');
    const repeated = server.operations.find(
      (other) =>
        hidden.get(key)?.includes(other.idempotencyKey) &&
        other.status !== 'FAILED' &&
        contentOf(other) === contentOf(operation),
    );
    if (repeated) report(`paid again, while ${repeated.idempotencyKey.slice(-4)} was hidden`);
    const elsewhere = server.operations.find(
      (other) =>
        hiddenElsewhere.get(key)?.includes(other.idempotencyKey) &&
        other.status !== 'FAILED' &&
        isTheSameElsewhere(other, operation),
    );
    if (elsewhere) {
      report(
        `paid another way, while ${elsewhere.idempotencyKey.slice(-4)} had been shown to nobody`,
      );
    }
  };

  server.refuse = (kind) => {
    if (!random.chance(refusalShare)) return;
    const status = random.pick(kind === 'request' ? [401, 403, 429, 503] : [400, 404, 422]);
    tell(`    the ${kind} is refused with ${status}`);
    throw apiError('Not now', undefined, status);
  };
  server.bend = (name, answer) => {
    if (!random.chance(alteredShare)) return answer;
    tell(`    the answer to ${name} is altered`);
    return alter(answer);
  };
  // Gives a changed copy and leaves the server's own answer as it was. About 20% get another code
  // and 8% (a tenth of the rest) lose their data; otherwise one field is replaced, for example an
  // amount of `150` by `1500`.
  function alter(answer: ApiEnvelope<object | null>): unknown {
    if (random.chance(0.2)) return { ...answer, code: 1 };
    if (random.chance(0.1)) return { ...answer, data: null };
    const fields = Object.entries(answer.data ?? {});
    if (fields.length === 0) return answer;
    const [field, value] = random.pick(fields);
    const other = random.pick<unknown>([
      undefined,
      17,
      '',
      `${value}0`,
      testUuid(7),
      testAddress(7),
    ]);
    return { ...answer, data: { ...answer.data, [field]: other } };
  }

  let running = 0;
  let shownScreen = {};
  const {
    walletTransferIntents: wallet,
    directTransferIntents: chat,
    equalPayments,
  } = createTestPayments({ pause, portion: 2, server, device });

  /** What was asked for may be done all the same: a write at once, a request some time later. */
  function abandon({ name, kind, arrive, fail }: Wait) {
    // The caller sees a failure in both cases. Half of the time the work is done nevertheless:
    // storage is written before the error is raised, while a request is kept in `strays` until
    // `arriveLate` delivers it.
    if (arrive && random.chance(0.5)) {
      if (kind === 'storage') arrive();
      else strays.push(arrive);
    }
    fail(new Error(`${name} failed`));
  }

  // The engines are kept; what makes this a restart is that everything pending fails and that only
  // storage survives. The new `apps` value makes actions from before end without being counted,
  // which is why `running` can simply go back to 0.
  async function kill() {
    tell('the app is stopped and started again');
    isDying = true;
    apps += 1;
    shownScreen = {};
    // One round isn't enough: code that gets an error may go on and wait for something else. Each
    // `await null` lets it run, and the next round ends what it has opened since.
    for (let turn = 0; turn < 500; turn += 1) {
      waits.splice(0).forEach(abandon);
      await null;
    }
    isDying = false;
    running = 0;
  }

  /** Somebody answers a question, unless the screen goes first. */
  async function ask(question: string, isActive: () => boolean) {
    // Asked before and after the wait, because the screen can go while the question is open. In
    // both cases the answer is no, so the engine that waits for it is released.
    if (!isActive()) return false;
    await waitFor({ name: question, kind: 'person' });
    return isActive() && random.chance(0.8);
  }

  /** What a screen answers to the engines, until somebody leaves it. */
  function openScreen({ isNewPayment }: { isNewPayment: boolean }) {
    // A screen is known by the identity of this object. Leaving it or stopping the app puts
    // another object in its place, and then every `isActive` from before gives false. Actions
    // started without leaving in between share one screen.
    const opened = shownScreen;
    const isActive = () => shownScreen === opened;
    const acknowledged: string[] = [];
    const visibleBefore = [...visible];
    let isNew = isNewPayment;
    const tried = new Set<string>();

    async function authorize(request: PaymentAuthorizationRequest) {
      const intents = storedIntents();
      // A request for an order carries the order's id instead of the payment's key. It is
      // translated here, since all the bookkeeping below goes by the payment's key.
      const own = intents.find(({ order }) => order?.id === request.key)?.idempotencyKey;
      const key = own ?? request.key;
      tried.add(key);
      // Whoever authorizes the payment again wants it made, so what they read after an earlier
      // attempt no longer forbids it.
      denied.delete(key);
      // In a chat nothing shows between the tap and the PIN entry; the wallet asks about earlier payments.
      const inSight = request.kind === 'CHAT_TRANSFER' ? visibleBefore : visible;
      // With A visible, B not, and a new payment K, `hidden` gets B for K. If K then moves money
      // with the same content as B, and B hasn't failed, `beforePayment` reports it. Had the
      // person agreed to pay beside B, it would be in `acknowledged` and drop out.
      const seen = [key, ...inSight, ...acknowledged];
      const others = intents.map(({ idempotencyKey }) => idempotencyKey);
      // Who resumes a payment may have it, whatever else they have paid.
      hidden.set(key, isNew ? others.filter((other) => !seen.includes(other)) : []);
      // This list is stricter than `hidden`: it goes by what somebody has really looked at, not by
      // what stood in a list, and it is kept for resumed payments too. Records marked as refused
      // or unsent are left out.
      const isUnknown = ({ idempotencyKey, attempts }: StoredIntent) =>
        idempotencyKey !== key &&
        !shown.has(idempotencyKey) &&
        attempts !== 'REFUSED' &&
        attempts !== 'UNSENT';
      hiddenElsewhere.set(
        key,
        intents.filter(isUnknown).map(({ idempotencyKey }) => idempotencyKey),
      );
      if (!(await ask('the person looks at the PIN entry', isActive))) return false;
      if (random.chance(0.05)) throw new Error('PAYMENT_PIN_LOCKED');
      // `intents` was read before the question, so this tells how the payment stood when its
      // authorization began, not how it stands after the answer.
      if (intents.find(({ idempotencyKey }) => idempotencyKey === key)?.attempts === 'UNSENT') {
        // They have agreed to pay this beside those, whose late requests may arrive only after it.
        for (const other of acknowledged) {
          hidden.set(other, hidden.get(other)?.filter((one) => one !== key) ?? []);
        }
      }
      return hasPin ? server.issueProof(request) : server.letPass(request);
    }
    async function askAbout(records: StoredIntent[]) {
      const asking = ask('the person looks at earlier payments', isActive);
      const isAgreed = await asking.catch(() => false); // no question fails: whatever ends it is a no
      if (isAgreed) {
        // `authorize` reads the same array. Earlier payments that were agreed to before the PIN
        // entry are therefore no longer hidden from the new one.
        acknowledged.push(...records.map((record) => record.idempotencyKey));
        for (const key of acknowledged) {
          visible.add(key);
          shown.add(key);
        }
      }
      return isAgreed;
    }
    const askAboutOne = (record: StoredIntent) => askAbout([record]);
    /** What people read about a payment that has failed. */
    function explain(error: unknown): never {
      // The error is always passed on. Only if the screen is still there, and the code is none of
      // these four, does the person read that nothing was paid. From then on money must not move
      // for the keys tried, and it must not have moved already.
      const code = getApiErrorCode(error) ?? '';
      const isQuiet = ['AUTHORIZATION_CANCELLED', 'WORKFLOW_CHANGED', 'UNRESOLVED_INTENT'];
      if (!isActive() || [...isQuiet, 'ACCEPTANCE_UNCERTAIN'].includes(code)) throw error;
      for (const key of tried) {
        denied.add(key);
        const isMade = server.operations.some(
          ({ idempotencyKey, status }) => idempotencyKey === key && status !== 'FAILED',
        );
        if (isMade) report(`somebody reads that ${key.slice(-4)} wasn't paid, but money has moved`);
      }
      throw error;
    }
    return {
      isActive,
      explain,
      askAbout,
      inChat: { authorize, acknowledgeUnresolved: askAbout, confirmBesideWallet: askAbout },
      fromWallet: {
        isActive,
        acknowledgeUnresolved: askAbout,
        authorize: (_: unknown, request: PaymentAuthorizationRequest) => authorize(request),
        reconfirmReceiver: () => ask('the person looks at the receiver', isActive),
        confirmRetry(record: StoredIntent) {
          // From here the screen goes on with a stored payment, so `authorize` records nothing as
          // hidden from it. The key counts as tried even if the attempt fails before any
          // authorization.
          isNew = false;
          tried.add(record.idempotencyKey);
          return askAboutOne(record);
        },
        confirmRepeat: askAboutOne,
        confirmBesideOthers: askAbout,
      },
    };
  }

  // The page counts as looked at before `markSeen` is done, because the person sees it even when
  // that write fails.
  async function showPage(scope: WalletTransferScope, { idempotencyKey }: StoredIntent) {
    visible.add(idempotencyKey);
    shown.add(idempotencyKey);
    await wallet.markSeen(scope, idempotencyKey);
  }

  const actions = {
    async payFromWallet(session: FinancialSession) {
      const draft = { ...random.pick(walletDrafts), sourceAddress: session.walletAddress };
      const { isActive, explain, fromWallet } = openScreen({ isNewPayment: true });
      const engines = { wallet, equalPayments };
      // `explain` stands only behind the payment itself. An error from `showPage` comes later and
      // doesn't tell anybody that the payment wasn't made.
      const record = await payFromWallet(engines, session, draft, fromWallet).catch(explain);
      if (record && isActive()) await showPage(walletTransferScope(session), record);
    },

    async payInChat(session: FinancialSession) {
      const { isActive, explain, inChat } = openScreen({ isNewPayment: true });
      const draft = random.pick(chatDrafts);
      const engines = { chat, equalPayments };
      const record = await payFriend(engines, session, draft, inChat).catch(explain);
      if (!isActive()) return;
      visible.add(record.idempotencyKey); // the form or the room tells of it
      shown.add(record.idempotencyKey);
      await chat.markSeen(session, record.idempotencyKey);
    },

    async recoverWallet(session: FinancialSession) {
      const scope = walletTransferScope(session);
      // `explain` isn't used in the two recoveries, so their failures add nothing to `denied`.
      const { fromWallet, askAbout } = openScreen({ isNewPayment: false });
      const records = await wallet.list(scope);
      if (records.length === 0) return;
      const record = random.pick(records);
      const { idempotencyKey } = record;
      const isWanted = () => equalPayments.isWantedToGoOn(session, record, askAbout);
      if (random.chance(0.5)) await wallet.reconcile(scope, idempotencyKey);
      else {
        await wallet.retry(scope, idempotencyKey, {
          ...fromWallet,
          authorize: askingFirst(isWanted, fromWallet.authorize),
        });
      }
    },

    async recoverChat(session: FinancialSession) {
      const { inChat, askAbout } = openScreen({ isNewPayment: false });
      const records = await chat.list(session);
      if (records.length === 0) return;
      const { idempotencyKey, request, amountCents } = random.pick(records);
      const recovery = random.below(3);
      if (recovery === 0) await chat.reconcile(session, idempotencyKey);
      if (recovery === 1) await chat.retryMessage(session, idempotencyKey);
      // Of the three recoveries only this one can authorize a payment; the request is joined with
      // the record's cents for the comparison with wallet payments.
      if (recovery === 2) {
        const payment = { ...request, amountCents };
        const isWanted = () => equalPayments.isWantedBesideWallet(session, payment, askAbout);
        const authorize = askingFirst(isWanted, inChat.authorize);
        await chat.retryMoney(session, idempotencyKey, { authorize });
      }
    },
  };
  type Action = keyof typeof actions;

  let place: 'wallet' | 'chat' = 'wallet';
  /** Nobody opens and fills in another page before the device has written what they did on the last one. */
  async function goTo(next: typeof place) {
    // Open questions are answered first. Then storage work is ended without failure for 100
    // rounds, since one finished write may lead to the next; requests and timers stay pending.
    if (next === place) return;
    place = next;
    leaveScreen();
    for (let turn = 0; turn < 100; turn += 1) {
      const writing = waits.filter(({ kind }) => kind === 'storage');
      waits = waits.filter(({ kind }) => kind !== 'storage');
      writing.forEach(({ end }) => end());
      await null;
    }
  }

  async function start(name: Action) {
    await goTo(['payInChat', 'recoverChat'].includes(name) ? 'chat' : 'wallet');
    const { session } = device;
    if (!session) return;
    tell(`${session.publicId}: ${name}`);
    running += 1;
    look();
    // An action may end after the app was restarted. `kill` has already set `running` to 0, so
    // counting it down again would spoil the number for the actions of the new app.
    const mine = apps;
    const end = (outcome: unknown) => {
      if (mine !== apps) return;
      running -= 1;
      tell(`  ${name} ended: ${outcome instanceof Error ? outcome.message : 'well'}`);
      look();
    };
    // The action isn't awaited, so others can start while it runs, and it keeps its session even
    // if another account signs in meanwhile. Both outcomes go to `end`, which leaves no rejection
    // unhandled.
    actions[name](session).then(end, end);
  }

  // The revision rises even when the same person signs in on the same server, so each call gives
  // an environment that differs from the one before.
  function signIn(name: TestPerson, baseUrl: string) {
    revision += 1;
    const environment = { baseUrl, revision };
    device.session = testSessionOf(name, { revision, environment });
    tell(`${device.session.token} is signed in on ${baseUrl}`);
  }

  const events: (() => unknown)[] = [
    kill,
    () => signIn(device.session?.publicId as TestPerson, device.session!.environment.baseUrl),
    () => signIn(random.pick(['alice', 'bob']), device.session!.environment.baseUrl),
    () => signIn('alice', random.pick(SERVERS)),
    leaveScreen,
    function letTimePass() {
      tell('ten minutes pass');
      // No request is on its way for longer.
      waits.filter(({ kind }) => kind === 'request').forEach(abandon);
      waits = waits.filter(({ kind }) => kind !== 'request');
      while (strays.length > 0) arriveLate();
      // Late requests have arrived by now, still under the old time. The new clock stands still:
      // it gives the same `now` until this event comes again and adds another 600,000
      // milliseconds.
      const now = Date.now() + 600_000;
      Date.now = () => now;
    },
    function moveCafe() {
      server.cafeWallet = testAddress(0xcafe0 + random.below(3));
    },
  ];
  function leaveScreen() {
    tell('the screen is left');
    shownScreen = {};
    // Questions are ended, not failed: `ask` wakes up, finds its screen gone and answers no.
    waits.filter(({ kind }) => kind === 'person').forEach(({ end }) => end());
    waits = waits.filter(({ kind }) => kind !== 'person');
  }
  function settleOne() {
    const open = server.operations.filter(({ status }) => status === 'QUEUED');
    if (open.length === 0) return;
    const operation = random.pick(open);
    operation.status = random.chance(0.8) ? 'SUCCEEDED' : 'FAILED';
    tell(`  ${operation.idempotencyKey.slice(-4)} ${operation.status.toLowerCase()}`);
  }
  function arriveLate() {
    // Taken from a random place, so requests can reach the server in another order than they were
    // sent.
    const [arrive] = strays.splice(random.below(strays.length), 1);
    try {
      arrive?.();
    } catch {
      // refused, and nobody hears of it
    }
  }

  async function readEverything() {
    // This reader gets no `pause`, so it never waits for the schedule, which has ended by then.
    // Each person is signed in on each server in turn because the lists are read for a session.
    const reader = createTestPayments({ server, device });
    for (const name of Object.keys(testPeople) as TestPerson[]) {
      for (const baseUrl of SERVERS) {
        signIn(name, baseUrl);
        const { session } = device;
        if (!session) return;
        await Promise.all([
          reader.walletTransferIntents.list(walletTransferScope(session)),
          reader.directTransferIntents.list(session),
        ]).catch((error) => report(`the payments of ${name} can't be read: ${error}`));
      }
    }
  }

  function endOne(mayFail: boolean) {
    const index = random.below(waits.length);
    if (waits[index]?.isEndless) return;
    // Timers that are picked ring in only one of ten cases, which gives requests and storage a
    // good chance to finish first.
    if (waits[index]?.kind === 'timer' && random.chance(0.9)) return;
    const [wait] = waits.splice(index, 1);
    if (!wait) return;
    const isFailing = mayFail && wait.kind !== 'timer';
    tell(`    ${wait.name}${isFailing ? ': failed' : ''}`);
    if (isFailing) abandon(wait);
    else wait.end();
  }

  try {
    let toStart = 4 + random.below(8);
    // Goes on until everything has been started and has ended, or until 500 turns pass in which
    // nothing happens. `kill` and `goTo` are awaited inside, so the loop never ends a wait in the
    // middle of them.
    for (let idleTurns = 0; idleTurns < 500 && (toStart > 0 || running > 0); idleTurns += 1) {
      await null;
      if (toStart > 0 && random.chance(0.06)) {
        toStart -= 1;
        idleTurns = 0;
        if (random.chance(0.25)) await random.pick(events)();
        else await start(random.pick(Object.keys(actions) as Action[]));
      } else if (random.chance(0.05)) {
        settleOne();
      } else if (strays.length > 0 && random.chance(0.05)) {
        arriveLate();
      } else if (waits.length > 0 && random.chance(0.5)) {
        // Endless waits alone don't reset the count. Otherwise a silent chat server would keep
        // this loop going for ever.
        if (waits.some(({ isEndless }) => !isEndless)) idleTurns = 0;
        endOne(random.chance(failureShare));
      }
    }
    // What no screen waits for has to end as well, or it would hold up the next schedule.
    for (let idleTurns = 0; idleTurns < (running > 0 ? 300 : 60); idleTurns += 1) {
      await null;
      const index = waits.findIndex(({ isEndless }) => !isEndless);
      if (index < 0) continue;
      idleTurns = 0;
      waits.splice(index, 1)[0]?.end();
    }
    // Only endless waits can be left after a full count of idle turns, so an action that still
    // runs depends on something that may never come, such as an answer from the chat server.
    if (running > 0) report('a payment hangs');
    // Late requests can still move money, so they must arrive before the final checks.
    while (strays.length > 0) arriveLate();

    const keys = new Set(storedIntents().map(({ idempotencyKey }) => idempotencyKey));
    if (server.operations.some(({ idempotencyKey }) => !keys.has(idempotencyKey))) {
      report('a payment is missing in the list of its account');
    }
    const refused = storedIntents().filter(({ attempts }) => attempts === 'REFUSED');
    // Any operation counts here, even one that failed later: a payment marked as refused must
    // never have reached the server's list.
    if (refused.some((one) => server.operations.some(isPaymentOf(one)))) {
      report('a payment counts as refused, but money has moved');
    }
    // Server and user belong to the text because the same key may occur under another account.
    // Three payments of which two share a text give a set of 2, which is less than 3 and is
    // reported.
    const moved = server.operations
      .filter(({ status }) => status !== 'FAILED')
      .map(({ server: place, userId, idempotencyKey }) => `${place} ${userId} ${idempotencyKey}`);
    if (new Set(moved).size < moved.length) report('money moved twice for one key');
    await readEverything();
  } finally {
    // Without this the next schedule would take the replaced timers and the stopped clock for the
    // real ones.
    Object.assign(globalThis, { setTimeout: realSetTimeout, clearTimeout: realClearTimeout });
    Date.now = realNow;
  }
  // Only the first broken rule is returned; `tell` has received all of them.
  return reports[0];
}
