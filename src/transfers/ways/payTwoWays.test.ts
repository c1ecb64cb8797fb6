/*
 * Pays the same sum both ways against one test server and checks when the person is asked about
 * the earlier payment. Each test takes fresh engines from `setUp`, where `ask` plays the person
 * and `waits` holds or breaks a named step to leave a payment unfinished or in doubt. The calls of
 * `ask` tell which payments were shown, and `server.operations` tells how many were really made.
 */
import { createWaits } from '@/session/session.testing';

import {
  createTestPayments,
  testChatTransfer,
  testDraft,
  testOrderDraft,
  testPeople,
  testSessionOf,
} from '../payments.testing';
import type { WalletTransferIntentRecord } from '../walletIntents/walletIntentFormat';
import { walletTransferScope } from '../walletIntents/walletTransferScope';
import { payFriend } from './payFriend';
import { payFromWallet } from './payFromWallet';

/** Alice pays Bob 12.50, now by his address and now in their chat. */
function setUp() {
  const waits = createWaits();
  const payments = createTestPayments({ pause: waits.pause });
  const { server, walletTransferIntents: wallet, directTransferIntents: chat } = payments;
  const { equalPayments } = payments;
  const session = testSessionOf('alice');
  // Says yes unless a test queues a no with `mockResolvedValueOnce(false)`.
  const ask = jest.fn(async (_: WalletTransferIntentRecord[]) => true);
  const yes = async () => true;
  const common = { authorize: server.issueProof, acknowledgeUnresolved: yes };
  return {
    waits,
    server,
    session,
    ask,
    wallet,
    chat,
    inChat: (change = {}) =>
      payFriend(
        { chat, equalPayments },
        session,
        { ...testChatTransfer, ...change },
        {
          ...common,
          confirmBesideWallet: ask,
        },
      ),
    fromWallet: (change = {}, answers = {}) =>
      payFromWallet(
        { wallet, equalPayments },
        session,
        { ...testDraft, ...change },
        {
          ...common,
          // The wallet passes the request as the second argument, so `issueProof` from `common`
          // doesn't fit here as it is.
          authorize: (_, request) => server.issueProof(request),
          confirmRetry: yes,
          confirmRepeat: yes,
          confirmBesideOthers: ask,
          ...answers,
        },
      ),
  };
}

/**
 * Changes the server's operations alone, which is why the first test reconciles before it expects
 * TERMINAL.
 */
const settle = ({ operations }: ReturnType<typeof setUp>['server']) =>
  operations.forEach((operation) => (operation.status = 'SUCCEEDED'));

test('what has left a chat unseen is asked about before the same leaves the wallet, until a yes', async () => {
  const { server, ask, session, chat, inChat, fromWallet } = setUp();
  const { idempotencyKey, messageState } = await inChat(); // and the page was left meanwhile
  expect(messageState).toBe('SENT');

  // A no returns before anything is marked as seen, so the next attempt asks again.
  ask.mockResolvedValueOnce(false);
  expect(await fromWallet()).toBeNull();
  settle(server);
  await chat.reconcile(session, idempotencyKey);
  await fromWallet();
  // The same payment twice: its success alone doesn't end the question, as nobody has been told of
  // it yet.
  expect(ask.mock.calls).toMatchObject([
    [[{ idempotencyKey, stage: 'ACCEPTED' }]],
    [[{ idempotencyKey, stage: 'TERMINAL', terminalStatus: 'SUCCEEDED' }]],
  ]);
  await fromWallet();
  expect(ask).toHaveBeenCalledTimes(2);
});

test('it is asked about beside an equal payment from the wallet, too', async () => {
  const { server, ask, inChat, fromWallet } = setUp();
  await fromWallet();
  await inChat(); // whose question has shown the other one
  // Forgets the question that `inChat` asked, so the count below covers the wallet's alone.
  ask.mockReset().mockResolvedValue(false);
  expect(await fromWallet()).toBeNull();
  expect(ask).toHaveBeenCalledTimes(1);
  expect(server.operations).toHaveLength(2);
});

test('a slow chat holds up neither the question nor the payment after it', async () => {
  const { waits, server, ask, inChat, fromWallet } = setUp();
  const answer = waits.hold('message');
  const paying = inChat();
  // Lets the chat payment run as far as its held message, so that the wallet finds it stored.
  await new Promise((resolve) => setTimeout(resolve));
  // The yes starts `markSeen` without waiting for it; waiting could hang here, since the message
  // is released only below.
  await fromWallet();
  expect(ask).toHaveBeenCalledTimes(1);
  expect(server.operations).toHaveLength(2);
  answer();
  await paying;
});

test.each([['answer to transfer'], ['nothing']])(
  'what has left the wallet unseen is asked about before the same leaves a chat (%s is lost)',
  async (lost) => {
    const { waits, server, ask, wallet, session, inChat, fromWallet } = setUp();
    waits.break(lost);
    // Rejects when the answer is lost, though the server has made the payment, as the one
    // operation below shows.
    await fromWallet().catch(() => {});
    waits.repair();
    const [record] = await wallet.list(walletTransferScope(session));

    ask.mockResolvedValueOnce(false);
    // The no becomes false in place of a proof, which the chat engine turns into this rejection;
    // `payFromWallet` gives null for a new payment instead.
    await expect(inChat()).rejects.toMatchObject({ code: 'AUTHORIZATION_CANCELLED' });
    expect(server.operations).toHaveLength(1);
    await inChat();
    expect(ask.mock.calls).toEqual([[[record]], [[record]]]);
    settle(server);
    // The yes before had the wallet reconcile its payment and mark it as seen, so an equal one now
    // passes unasked.
    await inChat({ note: 'Once more' });
    expect(ask).toHaveBeenCalledTimes(2);
  },
);

test('other amounts, receivers and what somebody has seen need no question', async () => {
  const { ask, chat, session, inChat, fromWallet } = setUp();
  await inChat();
  // 3.00 against the 12.50 from the chat: same receiver, other amount.
  await fromWallet({ amountCents: '300' });
  await fromWallet({ targetAddress: `0x${'7'.repeat(40)}` });
  const { idempotencyKey } = await inChat({ amount: '4' });
  await chat.markSeen(session, idempotencyKey);
  // The chat's 4 is 400 cents, so this payment equals it in amount and receiver, and only
  // `markSeen` above keeps the question away.
  await fromWallet({ amountCents: '400', targetAddress: testPeople.bob.walletAddress });
  expect(ask).not.toHaveBeenCalled();
});

test('a payment that goes on is asked about beside one to the same merchant that may have been made', async () => {
  const { waits, server, ask, session, wallet, fromWallet } = setUp();
  const { tokenAddress, amountCents } = testOrderDraft;
  // The locks set this draft apart from the typed one, so both end up stored side by side.
  const scanned = { ...testOrderDraft, locks: { tokenAddress, amountCents } };
  // Without a proof no money leaves, but the payment stays stored and can go on later.
  await fromWallet(scanned, { authorize: async () => false });
  waits.break('answer to payment of the order');
  await fromWallet(testOrderDraft).catch(() => {});
  waits.repair();
  const [, typed] = await wallet.list(walletTransferScope(session));
  expect(server.operations).toHaveLength(1);
  // Before a new payment `ask` hears only of chats and merchant orders; others from the wallet are
  // left to the engine's own question.
  expect(ask).not.toHaveBeenCalled();

  ask.mockResolvedValueOnce(false);
  // Goes on with the stored payment, so `isWantedToGoOn` now finds the typed one by its merchant.
  await fromWallet(scanned);
  expect(server.operations).toHaveLength(1);
  await fromWallet(scanned);
  expect(server.operations).toHaveLength(2);
  expect(ask.mock.calls).toEqual([[[typed]], [[typed]]]);
});

test('one that goes to another address needs no question beside it', async () => {
  const { waits, server, ask, fromWallet } = setUp();
  const elsewhere = { targetAddress: `0x${'7'.repeat(40)}` };
  await fromWallet(elsewhere, { authorize: async () => false });
  waits.break('answer to transfer');
  await fromWallet().catch(() => {});
  waits.repair();
  // The payment in doubt went to Bob and this one goes to 0x777…, so the receivers differ and it
  // is left out.
  await fromWallet(elsewhere);
  expect(server.operations).toHaveLength(2);
  expect(ask).not.toHaveBeenCalled();
});

test('an order that only now learns who gets its money is asked about beside a transfer to them', async () => {
  const { waits, server, ask, fromWallet } = setUp();
  const order = { ...testOrderDraft, recipientOrigin: 'DEFAULT_ISSUER' as const };
  const reconfirmReceiver = async () => true;
  server.cafeWallet = `0x${'7'.repeat(40)}`;
  // With this answer lost, the stored payment doesn't know its order's receiver yet.
  waits.break('answer to order');
  await fromWallet(order).catch(() => {});
  waits.break('answer to transfer');
  await fromWallet({ targetAddress: server.cafeWallet }).catch(() => {});
  waits.repair();

  ask.mockResolvedValueOnce(false);
  // The question comes only with the proof, when the order is stored: `receiverOf` then takes the
  // order's 0x777… over the draft's address, and that equals the transfer's.
  await fromWallet(order, { reconfirmReceiver });
  expect(ask).toHaveBeenCalledTimes(1);
  expect(server.operations).toHaveLength(1);
});
