/*
 * Plays a random but repeatable schedule of chat use by three phones against one homeserver, and
 * compares what each phone shows with what the room holds. Requests go through a replaced global
 * fetch to the network of the phone that their host names, and from there straight to the
 * homeserver's handler. The schedule, the faults and Math.random all draw from one seeded source,
 * so the order of the draws is part of what a seed means. After the random steps the networks turn
 * calm, time passes for the retries, and only then are the rules checked.
 */
import FakeTimers from '@sinonjs/fake-timers';

import { createHomeserver } from '../sandbox/matrix/createHomeserver';
import { createBlockList } from '../src/services/friends/createBlockList';
import { createClientKeeper } from '../src/services/matrix/client/createClientKeeper';
import { createOutbox } from '../src/services/matrix/sending/createOutbox';
import { createConversations } from '../src/services/matrix/rooms/createConversations';
import { createRoomReading } from '../src/services/matrix/rooms/createRoomReading';
import { createSending } from '../src/services/matrix/sending/createSending';
import { createLocalImages } from '../src/services/matrix/sending/localImages';
import { newMatrixClient } from '../src/services/matrix/client/newMatrixClient';
import { createSeededRandom, type SeededRandom } from '../src/session/seededRandom.testing';

const ROOM = '!room:tavrin.test';
const PEOPLE = ['ann', 'bob', 'cem'];
const STEPS = 60;
const MINUTE_MS = 60_000;

type Homeserver = ReturnType<typeof createHomeserver>;
type Tell = (text: string) => void;

const userIdOf = (name: string) => `@${name}:tavrin.test`;
/**
 * Stands for an answer that doesn't come: it can't resolve, and rejects only when the signal
 * aborts. A signal that has already aborted fires no further event, hence the check before
 * listening.
 */
const never = (signal?: AbortSignal | null) =>
  new Promise<never>((_, reject) => {
    const abort = () => reject(new DOMException('Aborted', 'AbortError'));
    if (signal?.aborted) abort();
    signal?.addEventListener('abort', abort);
  });

/** What lies between a phone and the chat server: answers get lost, hang, or come late. */
function createNetwork(homeserver: Homeserver, random: SeededRandom, tell: Tell) {
  // The schedule changes this object while requests are under way, so a request looks at isAsleep
  // again after each wait. Its fault is different: that is drawn once at the start and stays, even
  // if the network turns calm meanwhile.
  const network = { isCalm: false, isAsleep: false };
  const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

  async function request(name: string, url: URL, init: RequestInit): Promise<Response> {
    const { method = 'GET', signal, body, headers } = init;
    const isSending = method === 'PUT';
    // Sending fails far more often than reading, 35 against 8 times in a hundred, because a text
    // whose fate is unclear is what can get lost or doubled. A calm network draws no number here.
    const isUnlucky = !network.isCalm && random.chance(isSending ? 0.35 : 0.08);
    const fault = isUnlucky
      ? random.pick(['lost', 'unanswered', 'hanging', 'broken'] as const)
      : '';
    await pause(network.isCalm ? 1 : random.below(400));
    if (isUnlucky && isSending) tell(`${name}: sending is ${fault}`);
    // These two faults strike before the homeserver hears of the request, so a text sent this way
    // is certainly not in the room.
    if (fault === 'lost') throw new TypeError('The network is away');
    if (fault === 'broken') return Response.json({ errcode: 'M_UNKNOWN' }, { status: 502 });
    if (network.isAsleep) return never(signal);
    const { status, json } = await homeserver.handle({
      method,
      path: url.pathname,
      query: Object.fromEntries(url.searchParams),
      headers: Object.fromEntries(
        Object.entries(headers ?? {}).map(([key, value]) => [key.toLowerCase(), String(value)]),
      ),
      bytes: Buffer.from(''),
      json: typeof body === 'string' ? JSON.parse(body) : undefined,
      signal: signal ?? new AbortController().signal,
    });
    // Here the homeserver has already handled the request: the text can be in the room while its
    // sender is told of a failure. Sending it again must not make a second message.
    if (fault === 'unanswered') throw new TypeError('The network is away');
    // The phone may have fallen asleep while the homeserver was working on the answer, so the flag
    // is read a second time.
    if (fault === 'hanging' || network.isAsleep) return never(signal);
    return Response.json(json, { status });
  }
  return { network, request };
}

/** The app on somebody's phone, as far as it keeps the chat. */
function startApp(name: string, homeserver: Homeserver) {
  const session = {
    waitForSessionSettled: async () => {},
    isCurrentAccountOwner: async () => true,
    isCurrentFinancialSession: async () => true,
    getUserDid: async () => name,
  };
  const getChatSession = async () => ({
    code: 0,
    message: 'ok',
    data: {
      homeserverUrl: `https://${name}.test`,
      matrixUserId: userIdOf(name),
      ...homeserver.ensureSession(userIdOf(name)),
    },
  });
  // The outbox and the keeper need each other. The arrow function reads keeper only when it is
  // called, after the line below has set it; passing keeper itself here would throw.
  const outbox = createOutbox({ getMatrixClient: () => keeper.getMatrixClient() });
  const keeper = createClientKeeper({
    ...{ session, getChatSession },
    environment: { isCurrentServerEnvironment: () => true },
    loadLibrary: async () => ({ newMatrixClient }),
    accompany: (client) => [outbox.follow(client)],
    recordCrashError: () => {},
  });
  const blocks = createBlockList(async () => ({ code: 0, message: 'ok', data: [] }));
  const reading = createRoomReading(keeper, blocks, outbox, () => {});
  const { listConversations } = createConversations(keeper, blocks, outbox, (key) => key);
  const sending = createSending({
    ...{ clients: keeper, outbox, session, getChatSession },
    holdAccount: () => () => true,
    readFile: async () => new Uint8Array(),
    localImages: createLocalImages(),
  });
  // An open page asks for the client again whenever it has gone.
  const open = () => void keeper.getMatrixClient().catch(() => {});
  open();
  // This runs on the made-up clock and goes on until end() clears it.
  const page = setInterval(open, 5000);

  return {
    keeper,
    /** A text that doesn't get into the room goes back into its field. */
    say: (text: string, onShown: () => void) =>
      void sending.sendText(ROOM, text, { onShown }).catch(() => {}),
    messages() {
      const client = keeper.getMatrixClientIfReady();
      const room = client?.getRoom(ROOM);
      return room ? reading.roomMessages(room, userIdOf(name), client!) : [];
    },
    async resend(eventId: string) {
      const client = keeper.getMatrixClientIfReady();
      const room = client?.getRoom(ROOM);
      if (room) await sending.resendFailedEvent(client!, room, eventId, async () => true);
    },
    markRead: () => reading.markRoomRead(ROOM),
    async countUnread() {
      const [conversation] = await listConversations();
      return conversation?.unreadCount;
    },
    readBack: () => reading.loadOlderMessages(ROOM),
    unsent: () => outbox.messagesOf(ROOM).map(({ content }) => content.body),
    // The interval goes first, or the page could ask for a new client after the reset.
    end() {
      clearInterval(page);
      outbox.clear();
      void keeper.resetMatrixClient();
    },
  };
}

/** What broke a rule, in words; nothing when all of them held. */
async function play(random: SeededRandom, clock: FakeTimers.Clock, tell: Tell) {
  const homeserver = createHomeserver();
  homeserver.createRoom({ id: ROOM, creator: userIdOf('ann') });
  for (const name of PEOPLE) homeserver.join(ROOM, userIdOf(name));
  const phones = PEOPLE.map((name) => ({
    name,
    ...createNetwork(homeserver, random, tell),
    app: startApp(name, homeserver),
    /** The chat server counts what was read here; an open room tells it again. */
    isReceiptLost: false,
    lastReading: Promise.resolve(),
    written: [] as string[],
    /** What had not arrived when the app was stopped: it may be gone. */
    forgotten: [] as string[],
  }));
  type Phone = (typeof phones)[number];
  globalThis.fetch = (input, init = {}) => {
    const url = new URL(String(input));
    const phone = phones.find(({ name }) => url.hostname === `${name}.test`)!;
    return phone.request(phone.name, url, init);
  };
  await clock.tickAsync(5000);

  let texts = 0;
  const acts: Record<string, (phone: Phone) => void> = {
    write(phone) {
      // One time in five this is a burst of 1 to 15 texts, otherwise it is one or two.
      for (let count = 1 + random.below(random.chance(0.2) ? 15 : 2); count > 0; count -= 1) {
        // A fifth of the texts are the same "ok", so the check at the end has to count copies and
        // can't just look a text up.
        const text = random.chance(0.2) ? 'ok' : `${phone.name} ${(texts += 1)}`;
        // Only a text that was shown in the room counts as written. One that went back into its
        // field before that is owed to nobody.
        phone.app.say(text, () => phone.written.push(text));
      }
    },
    resend({ app }) {
      const failed = app.messages().find(({ status }) => status === 'failed');
      if (failed) void app.resend(failed.eventId).catch(() => {});
    },
    markRead(phone) {
      const reading = phone.app.markRead();
      phone.lastReading = reading;
      const settle = (hasFailed: boolean) => () => {
        // Readings can overlap. Only the latest one decides, so an older one that settles late
        // can't overwrite its result.
        if (phone.lastReading === reading) phone.isReceiptLost = hasFailed;
      };
      reading.then(settle(false), settle(true));
    },
    readBack: ({ app }) => void app.readBack().catch(() => {}),
    sleep: ({ network }) => void (network.isAsleep = true),
    wake({ network, app }) {
      network.isAsleep = false;
      app.keeper.retryConnection();
    },
    refuseToken: ({ name }) => void homeserver.endSession(userIdOf(name)),
    renewClient: ({ app }) => void app.keeper.resetMatrixClient(),
    restart(phone) {
      // The unsent texts must be noted before end(), which clears the outbox.
      phone.forgotten.push(...phone.app.unsent());
      phone.app.end();
      // Only the app is new. The phone keeps its network, also when that is asleep, and its record
      // of what was written.
      phone.app = startApp(phone.name, homeserver);
    },
  };
  const often = ['write', 'write', 'write', 'write', 'resend', 'resend', 'wake'];
  // Each act stands here once, and the frequent ones again on top. Of the 16 entries 5 are write,
  // 3 resend and 2 wake; the other six acts have one each.
  const choices = [...often, ...Object.keys(acts)];
  for (let step = 0; step < STEPS; step += 1) {
    const phone = random.pick(phones);
    const act = random.pick(choices);
    tell(`${phone.name}: ${act}`);
    // Nothing waits for an act to finish, so the next one can start in the middle of it.
    acts[act]!(phone);
    await clock.tickAsync(random.below(random.chance(0.2) ? 45_000 : 3000));
  }

  for (const { network, app } of phones) {
    Object.assign(network, { isCalm: true, isAsleep: false });
    app.keeper.retryConnection();
  }
  // Requests that hung and retries with growing pauses get time to come to an end before anything
  // is judged.
  await clock.tickAsync(4 * MINUTE_MS);
  // A receipt that failed is sent once more, now over a calm network; without it the unread counts
  // below could differ for no fault of the app.
  for (const { app, isReceiptLost } of phones) if (isReceiptLost) void app.markRead();
  await clock.tickAsync(MINUTE_MS);
  const page = await homeserver.handle({
    ...{ method: 'GET', path: `/_matrix/client/v3/rooms/${ROOM}/messages`, json: undefined },
    query: { dir: 'b', limit: '10000', filter: '{"types":["m.room.message"]}' },
    headers: { authorization: `Bearer ${homeserver.ensureSession(userIdOf('ann')).accessToken}` },
    ...{ bytes: Buffer.from(''), signal: new AbortController().signal },
  });
  type Sent = { event_id: string; sender: string; content: { body: string } };
  // The homeserver is asked directly, past the faulty networks. Direction "b" gives the newest
  // message first, so the list is turned round to run from old to new.
  const arrived = (page.json as { chunk: Sent[] }).chunk.reverse();

  const expected = arrived.map(({ event_id }) => event_id);
  // An id that the room doesn't hold is shown as it is, which makes a message that exists only on
  // the phone stand out.
  const textsOf = (ids: string[]) =>
    ids.map((id) => arrived.find(({ event_id }) => event_id === id)?.content.body ?? id);
  const sentIn = ({ app }: Phone) =>
    app.messages().flatMap(({ status, eventId }) => (status === 'sent' ? eventId : []));

  const count = (texts: string[], text: string) => texts.filter((one) => one === text).length;
  for (const phone of phones) {
    const { name, app, written, forgotten } = phone;
    const latest = sentIn(phone);
    // A phone may hold just the end of the room, but without gaps. With a, b, c in the room, b, c
    // passes, while a, c is compared with b, c and fails. An empty view is compared with the whole
    // room, since slice(-0) cuts nothing off.
    if (latest.join() !== expected.slice(-latest.length).join()) {
      return `${name} sees\n${textsOf(latest)}\nat the end of\n${textsOf(expected)}`;
    }
    const unread = await app.countUnread();
    const unreadOnServer = homeserver.unreadCount(userIdOf(name), ROOM);
    if (unread !== unreadOnServer)
      return `${name} has ${unreadOnServer} unread, and sees ${unread}`;
    let hasMore = true;
    while (hasMore) {
      // A page that fails to load counts as "there is more" and is asked for again. The reading
      // isn't awaited at once because its requests wait for the made-up clock, which only the next
      // line moves.
      const reading = app.readBack().catch(() => true);
      await clock.tickAsync(1000);
      hasMore = await reading;
    }
    if (sentIn(phone).join() !== expected.join()) {
      return `${name} sees\n${textsOf(sentIn(phone))}\nin place of\n${textsOf(expected)}`;
    }
    const own = arrived.filter(({ sender }) => sender === userIdOf(name));
    const ownTexts = own.map(({ content }) => content.body);
    const unsent = app.messages().filter(({ status }) => status !== 'sent');
    // After the calm minutes a text has either arrived or failed; one that is still being sent is
    // stuck.
    if (unsent.some(({ status }) => status === 'sending')) return `${name} still waits to send`;
    const failed = unsent.map(({ body }) => body);
    // Each copy must be in the room or shown as failed, except those forgotten at a restart, which
    // may be either there or gone. With "ok" written three times and forgotten once, 2 or 3 copies
    // are right, 4 are too many, and 1 means a loss.
    for (const text of new Set(written)) {
      const found = count(ownTexts, text) + count(failed, text);
      const most = count(written, text);
      if (found > most) return `${name} wrote "${text}" ${most} times, and it is there ${found}`;
      if (found < most - count(forgotten, text)) return `"${text}" of ${name} is lost`;
    }
  }
  for (const { app } of phones) app.end();
}

/**
 * Lets three people write to each other through lost answers, hanging connections, gaps, refused tokens
 * and new starts. In the end everybody has to see the same messages, each once, and whatever didn't arrive
 * as failed. Time is made up, so that minutes pass in no time.
 */
export async function findChatRace(
  seed: number,
  tell: Tell = () => {},
): Promise<string | undefined> {
  const { fetch } = globalThis;
  const { random } = Math;
  const { error, warn } = console;
  const choices = createSeededRandom(seed);
  // Only these are replaced. Promises still run for real, and tickAsync lets them go on between
  // the timers.
  const clock = FakeTimers.install({
    now: Date.UTC(2026, 0, 1),
    toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'],
  });
  // Whatever picks a random number through Math.random during the play now follows the seed too.
  Math.random = () => choices.below(1_000_000) / 1_000_000;
  console.error = console.warn = () => {}; // the library complains of every failure
  try {
    // The await matters: without it the globals would be put back while the play is still running.
    return await play(choices, clock, tell);
  } finally {
    // What the ended apps still have under way gets a last second of made-up time before the real
    // clock returns.
    await clock.tickAsync(1000);
    clock.uninstall();
    Object.assign(globalThis, { fetch });
    Object.assign(Math, { random });
    Object.assign(console, { error, warn });
  }
}
