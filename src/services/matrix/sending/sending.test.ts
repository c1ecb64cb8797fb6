/*
 * Drives the sending code through the real matrix-js-sdk client, with `fetch` replaced so that a
 * test decides when and how a request ends. `setUp` builds one room, the outbox and an account
 * that can be switched, all sharing the same state. Tests mostly start a send without awaiting it,
 * end its request with `answer`, and only then look at the outcome; awaiting the send first would
 * hang. Results are read from `sent`, the bodies that went out, and from `rows`, the messages as
 * the chat shows them.
 */
import { MatrixEvent, Room } from 'matrix-js-sdk';

import type { FinancialSession } from '@/session/types';

import type { MatrixClientBinding } from '../client/clientBinding';
import { createSending } from './createSending';
import { createOutbox } from './createOutbox';
import { createLocalImages } from './localImages';
import { newMatrixClient } from '../client/newMatrixClient';
import { TIMELINE } from '../libraryNames';
import { isMessage } from '../roomEvents';
import { toChatMessage } from '../toChatMessage';

const ME = '@me:tavrin.test';
const ROOM = '!room:tavrin.test';

// Without this, the next `setUp` would capture the spied `setTimeout` as the real one, and the
// replacement would call itself without end.
afterEach(() => jest.restoreAllMocks());

/** The real library with one room; the test answers its requests. */
async function setUp() {
  const sent: Record<string, unknown>[] = [];
  const olderMessages: object[] = [];
  const answers: ((status?: number) => void)[] = [];
  jest.spyOn(globalThis, 'fetch').mockImplementation(
    (_url, init) =>
      new Promise((resolve, reject) => {
        // Reads of the history end by themselves: they aren't in `sent` and need no `answer`.
        if (init?.method === 'GET') return resolve(Response.json({ chunk: olderMessages }));
        sent.push(JSON.parse(String(init?.body)));
        // Taken when the request starts, so ids follow the order of sending, not of answering: the
        // first body becomes `$1`.
        const name = sent.length;
        // Status 0 stands for a lost connection, where the sender can't know whether the message
        // arrived. Otherwise one body serves both outcomes: `event_id` for a success, `errcode`
        // for a refusal.
        answers.push((status = 200) =>
          status === 0
            ? reject(new TypeError('The network is away'))
            : resolve(Response.json({ event_id: `$${name}`, errcode: 'M_FORBIDDEN' }, { status })),
        );
      }),
  );
  // The library leaves timers behind that would keep the tests from ending.
  const { setTimeout } = globalThis;
  jest
    .spyOn(globalThis, 'setTimeout')
    .mockImplementation((work, ms) => setTimeout(work, ms).unref());
  const client = newMatrixClient({
    homeserverUrl: 'https://tavrin.test',
    matrixUserId: ME,
    accessToken: 'token',
  });
  const room = new Room(ROOM, client, ME);
  const members = Object.entries({ [ME]: 'join', '@ann': 'join', '@bob': 'leave' });
  await room.addLiveEvents(
    members.map(
      ([userId, membership]) =>
        new MatrixEvent({
          ...{ type: 'm.room.member', state_key: userId, room_id: ROOM, sender: userId },
          ...{ event_id: `$${userId}`, content: { membership } },
        }),
    ),
    { addToState: true },
  );
  // `sendMoneyMessage` gets its room from `client.getRoom`, which finds only what is in the store.
  client.store.storeRoom(room);

  const session = { isCurrent: true };
  let account = 'me';
  const clients = { getMatrixClient: async () => client, getMatrixClientIfReady: () => client };
  const outbox = createOutbox(clients);
  outbox.follow(client);
  const sending = createSending({
    clients,
    outbox,
    session: { isCurrentFinancialSession: async () => session.isCurrent },
    // Remembers who is signed in at the time of the call; the function it gives back turns false
    // once `switchAccount` has run, and true again after `switchBack`.
    holdAccount() {
      const mine = account;
      return () => account === mine;
    },
    getChatSession: async () => ({ code: 0, message: 'ok', data: chatSession }),
    readFile: async () => new Uint8Array(),
    localImages: createLocalImages(),
  });
  const chatSession = { matrixUserId: ME, homeserverUrl: '', accessToken: '' };
  return {
    ...{ client, room, sent, olderMessages, session, chatSession, sending },
    switchAccount() {
      account = 'somebody else';
      outbox.endAuthor();
    },
    switchBack() {
      account = 'me';
      outbox.follow(client);
    },
    /** The server tells the room of a message that it took under this transaction id. */
    hear: (eventId: string, txnId: string, content: object) =>
      client.emit(
        TIMELINE,
        new MatrixEvent({
          ...{ type: 'm.room.message', room_id: ROOM, sender: ME, event_id: eventId, content },
          unsigned: { transaction_id: txnId },
        }),
        room,
        false,
        false,
        { timeline: room.getLiveTimeline() },
      ),
    /** Lets the oldest open request end. */
    async answer(status?: number) {
      // The first wait lets a send that has just started get as far as `fetch`; without it the
      // queue could still be empty and `shift` would give nothing to call. The second lets the
      // outcome reach the outbox before the test looks.
      await settle();
      answers.shift()!(status);
      await settle();
    },
    rows: () =>
      outbox
        .eventsOf(room)
        .filter(isMessage)
        .map((event) => toChatMessage(event, { myUserId: ME, client })),
  };
}
const settle = () => new Promise((resolve) => setTimeout(resolve, 5));
/**
 * Turns a failure into its message, so that it can be compared. It also handles the rejection from
 * the start, while the test is still busy with `answer`.
 */
const codeOf = (work: Promise<unknown>) =>
  work.then(
    () => 'sent',
    (error: Error) => error.message,
  );

test('a text mentions each person once, and only those who are in the room', async () => {
  const { sending, sent, answer } = await setUp();
  void sending.sendText(ROOM, 'Hi', { mentionUserIds: ['@ann', '@bob', '@ann'] });
  await answer();
  expect(sent[0]).toEqual({
    msgtype: 'm.text',
    body: 'Hi',
    'm.mentions': { user_ids: ['@ann'] },
  });
});

test('a message can be answered while it is still on its way', async () => {
  const { sending, sent, answer, rows } = await setUp();
  void sending.sendText(ROOM, 'Question');
  await settle();
  const [{ eventId, sender, body }] = rows() as [ReturnType<typeof rows>[number]];
  // Read while "Question" has only its temporary id, and used for both replies. "At once" is
  // written before the server has named the question and goes out without a relation; "Later" is
  // written after `$1` is known, and the same old reference must lead to it.
  const replyTo = { eventId, sender, body };
  void sending.sendText(ROOM, 'At once', { replyTo });
  await answer();
  void sending.sendText(ROOM, 'Later', { replyTo });
  await answer();
  await answer();
  expect(sent.map((content) => [content.body, content['m.relates_to']])).toEqual([
    ['Question', undefined],
    ['At once', undefined],
    ['Later', { 'm.in_reply_to': { event_id: '$1' } }],
  ]);
});

test('a refused message stays in its room and is sent again from there, once', async () => {
  const { sending, client, room, answer, rows } = await setUp();
  jest.spyOn(console, 'error').mockImplementation(); // the library complains, too
  const first = codeOf(sending.sendText(ROOM, 'Hi'));
  await answer(403);
  await first;
  const [{ eventId, status }] = rows() as [ReturnType<typeof rows>[number]];
  expect(status).toBe('failed');
  // `owns` is what the ownership check answers. A false must stop the resend before any request
  // and leave the message failed, so that the next try can still succeed.
  const resend = (owns = true) =>
    codeOf(sending.resendFailedEvent(client, room, eventId, async () => owns));
  expect(await resend(false)).toBe('MATRIX_SESSION_CHANGED');
  const again = resend();
  await answer();
  expect([await again, rows().map((row) => row.status)]).toEqual(['sent', ['sent']]);
  expect(await resend()).toBe('MATRIX_RETRY_UNAVAILABLE');
});

test('a text whose answer got lost is sent again under its old name', async () => {
  const { sending, client, room, answer, rows } = await setUp();
  jest.spyOn(console, 'error').mockImplementation(); // the library complains, too
  const first = codeOf(sending.sendText(ROOM, 'Hi'));
  await answer(0);
  await first;
  const again = codeOf(
    sending.resendFailedEvent(client, room, rows()[0]!.eventId, async () => true),
  );
  await answer();
  expect([await again, rows().map((row) => row.status)]).toEqual(['sent', ['sent']]);
  // The transaction id is part of the URL of a send, so equal URLs let the server recognise the
  // repeat and not add a second message.
  const [one, other] = jest.mocked(fetch).mock.calls.map(([url]) => String(url));
  expect(other).toBe(one);
});

test('a text waits for as long as the server says "later", and leaves it alone for a second', async () => {
  const { sending, rows } = await setUp();
  jest.spyOn(console, 'error').mockImplementation(); // the library complains, too
  jest.useFakeTimers();
  // The wanted 3 ms are raised to `SHORTEST_PAUSE_MS`, so requests go out at 0, 1000, 2000 and so
  // on. The eighth, at 7000, uses up `busy`; the ninth, at 8000, is taken. That is why the test
  // looks at 7500 and 8500. Eight delays are more than `MOST_RETRIES`, so they must not count as
  // failed tries.
  const later = { errcode: 'M_LIMIT_EXCEEDED', retry_after_ms: 3 };
  let busy = 8;
  jest.mocked(fetch).mockImplementation(async () => {
    busy -= 1;
    return busy < 0 ? Response.json({ event_id: '$1' }) : Response.json(later, { status: 429 });
  });
  void sending.sendText(ROOM, 'Hi');
  await jest.advanceTimersByTimeAsync(7500);
  expect([busy, rows()[0]!.status]).toEqual([0, 'sending']);
  await jest.advanceTimersByTimeAsync(1000);
  expect(rows()[0]!.status).toBe('sent');
  // `settle` waits on a real timer and would hang in the tests that follow.
  jest.useRealTimers();
});

test('a card that is shared again after a failure is the one that failed; a text is another one', async () => {
  const { sending, answer, rows } = await setUp();
  const card = { id: 'cafe', name: 'Cafe' };
  for (const status of [0, 200]) {
    const outcome = codeOf(sending.sendMerchantCard(ROOM, card));
    await answer(status);
    await outcome;
  }
  expect(rows().map(({ status }) => status)).toEqual(['sent']);
  const [one, other] = jest.mocked(fetch).mock.calls.map(([url]) => String(url));
  expect(other).toBe(one);
  for (const status of [0, 200]) {
    const outcome = codeOf(sending.sendText(ROOM, 'Hi'));
    await answer(status);
    await outcome;
  }
  // The card kept its single row through both tries. Each text has a row of its own, because
  // writing the same words twice may be meant.
  expect(rows().map(({ status }) => status)).toEqual(['sent', 'failed', 'sent']);
});

test('of two equal texts, the one that never arrived is sent, even if it was taken for the other', async () => {
  const { sending, client, room, sent, olderMessages, answer, rows, hear } = await setUp();
  jest.spyOn(console, 'error').mockImplementation(); // the library complains, too
  for (const token of ['first', 'second']) {
    // Each text goes out under its own access token. A transaction id holds only within one
    // sign-in, so the first text can't rely on its id once the token is "second".
    client.setAccessToken(token);
    const outcome = codeOf(sending.sendText(ROOM, 'ok'));
    await answer(0);
    await outcome;
  }
  const [lost, arrived] = rows() as [
    ReturnType<typeof rows>[number],
    ReturnType<typeof rows>[number],
  ];
  // The history holds one "ok" that fits both texts, as their contents are equal. The resend of
  // `lost` therefore takes it for its own and sends nothing: `sent` stays at 2.
  olderMessages.push({
    ...{ event_id: '$ok', sender: ME, origin_server_ts: Date.now(), content: sent[1] },
  });
  await sending.resendFailedEvent(client, room, lost.eventId, async () => true);
  expect(sent).toHaveLength(2);
  // The transaction id now shows that `$ok` was the other text. `lost` has thereby not arrived
  // after all and goes out as the third request, without another call from the user.
  hear('$ok', arrived.key, sent[1]!);
  await answer();
  expect(sent).toHaveLength(3);
  expect(rows().map(({ key, status }) => [key, status])).toEqual([[lost.key, 'sent']]);
});

test('a picture that took long to upload never comes from the next account', async () => {
  const { sending, client, sent, rows, switchAccount } = await setUp();
  const upload = Promise.withResolvers<{ content_uri: string }>();
  jest.spyOn(client, 'uploadContent').mockReturnValue(upload.promise);
  const picture = { uri: 'file:1', mimeType: 'image/png', fileName: '1.png', width: 1, height: 1 };
  const outcome = codeOf(sending.sendImage(ROOM, picture));
  // Lets the sending get as far as the upload, so that the switch falls between the start of the
  // upload and its end.
  await settle();
  switchAccount();
  upload.resolve({ content_uri: 'mxc://tavrin.test/1' });
  expect(await outcome).toBe('MATRIX_SESSION_CHANGED');
  expect([sent, rows()]).toEqual([[], []]);
});

test('a failed text waits for its author while somebody else is signed in', async () => {
  const { sending, answer, rows, switchAccount, switchBack } = await setUp();
  jest.spyOn(console, 'error').mockImplementation(); // the library complains, too
  const outcome = codeOf(sending.sendText(ROOM, 'Hi'));
  await answer(0);
  await outcome;
  switchAccount();
  expect(rows()).toEqual([]);
  switchBack();
  expect(rows()).toMatchObject([{ body: 'Hi', status: 'failed' }]);
});

test('money is told only by its owner, under the name of its operation', async () => {
  const { sending, sent, session, chatSession, client } = await setUp();
  const message = { operation_id: '1', amount_cents: '5', token_symbol: '' };
  // The defaults are a valid call: the transaction id ends in the operation id, 1. The cases below
  // depart from it.
  const send = (txnId = 'direct-transfer:1', isWanted = true) =>
    codeOf(
      sending.sendDirectTransferBubble({} as FinancialSession, ROOM, message, {
        ...{ isGift: false, txnId },
        binding: { client, isCurrent: () => isWanted },
      }),
    );
  expect(await send('direct-transfer:2')).toBe('MATRIX_TRANSACTION_MISMATCH');
  expect(await send(undefined, false)).toBe('MATRIX_SESSION_CHANGED');
  chatSession.matrixUserId = '@eve';
  expect(await send()).toBe('MATRIX_OWNER_MISMATCH');
  // The owner is still wrong here, so this also shows that a session that has ended is reported
  // ahead of a foreign owner.
  session.isCurrent = false;
  expect(await send()).toBe('MATRIX_SESSION_CHANGED');
  expect(sent).toEqual([]);
});

type Sending = Awaited<ReturnType<typeof setUp>>['sending'];
const money = { amount_cents: '5', token_symbol: 'TEA' };
const merchant = { merchantId: 'cafe', name: 'Cafe' };
const bubbles: Record<string, (sending: Sending, binding?: MatrixClientBinding) => Promise<void>> =
  {
    transfer: (sending, binding) =>
      sending.sendTransferBubble(ROOM, { ...money, operation_id: '1' }, false, binding),
    gift: (sending, binding) => sending.sendGiftBubble(ROOM, { ...money, gift_id: '1' }, binding),
    'transfer to claim': (sending, binding) =>
      sending.sendTransferClaimBubble(ROOM, { ...money, transfer_id: '1' }, binding),
    'merchant card': (sending, binding) =>
      sending.sendMerchantIdentityCard(ROOM, merchant, binding),
  };

test.each(Object.entries(bubbles))(
  'a %s never comes from an account that was switched to meanwhile',
  async (_name, send) => {
    const { sending, client, sent, switchAccount } = await setUp();
    const outcome = codeOf(send(sending));
    switchAccount();
    expect(await outcome).toBe('MATRIX_SESSION_CHANGED');
    // The other way to lose the account: the caller brings its own binding, and that one is no
    // longer current.
    const left = { client, isCurrent: () => false };
    expect(await codeOf(send(sending, left))).toBe('MATRIX_SESSION_CHANGED');
    expect(sent).toEqual([]);
  },
);

/**
 * The keys must match those of `bubbles`. The merchant card is left out, as it carries none of the
 * ids by which `sendMoneyMessage` compares.
 */
const moneyIds = { transfer: 'operation_id', gift: 'gift_id', 'transfer to claim': 'transfer_id' };

test.each(Object.keys(moneyIds))('a %s sent again after a failure stays one', async (name) => {
  const { sending, answer, rows } = await setUp();
  jest.spyOn(console, 'error').mockImplementation(); // the library complains, too
  // The second round builds the message anew. `sendMoneyMessage` finds the refused one by its
  // money id and repeats it instead of posting another, so one row is left after each round.
  for (const status of [403, 200]) {
    const outcome = codeOf(bubbles[name]!(sending));
    await answer(status);
    await outcome;
    expect(rows()).toHaveLength(1);
  }
});

test.each(Object.entries(moneyIds))(
  'a %s that arrived long ago is not sent again',
  async (name, idKey) => {
    const { sending, room, sent, olderMessages } = await setUp();
    // The search in the server's history starts from this token. It finds `$old`, whose only id
    // equals that of the new message while the other two are undefined on both sides. Nothing is
    // posted, so the send can be awaited without `answer`.
    room.oldState.paginationToken = 'older';
    olderMessages.push({ event_id: '$old', sender: ME, content: { [idKey]: '1' } });
    expect(await codeOf(bubbles[name]!(sending))).toBe('sent');
    expect(sent).toEqual([]);
  },
);
