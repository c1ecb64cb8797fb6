/*
 * Runs sendGift against fake payments to check that a gift is paid once, for the right account and
 * only with a Token that still allows it. The waits can hold or break single requests, which lets
 * a test fix the order in which two sends overtake each other. The number of server operations
 * tells how many payments were really made.
 */
import { testHolding } from '@/tokens/holding.testing';
import type { ChatFriend } from '@/services/api/types';
import { createWaits } from '@/session/session.testing';

import { createTestPayments, testChatTransfer, testSessionOf } from '../payments.testing';
import { createGiftSending } from './createGiftSending';

const { tokenAddress } = testChatTransfer;
const gift = { ...testChatTransfer, amount: '12.50', kind: 'GIFT' as const, cardTheme: 'thanks' };
/**
 * The same address in other letters: 0xab becomes 0XAB and then 0xAB. The gift carries the
 * original spelling, so each successful send also shows that Tokens are matched regardless of
 * case.
 */
const token = { contractAddress: tokenAddress.toUpperCase().replace('X', 'x') } as const;

function setUp() {
  const waits = createWaits();
  const { server, device, ...payments } = createTestPayments({ pause: waits.pause });
  const giver = testSessionOf('alice');
  const wallet = { assets: [testHolding({ token, balance: '20' })] };
  const sendGift = createGiftSending({
    // Session and wallet are read after the pause, so the context reflects what a test has set by
    // the time the request is let go.
    async loadGiftSendContext() {
      await waits.pause({ kind: 'request', name: 'context' });
      return { session: device.session!, friend: {} as ChatFriend, ...wallet };
    },
    ...payments,
  });
  // The default proof comes from the fake server; the mock around it shows whether the person was
  // asked to authorize at all.
  const authorize = jest.fn<Promise<string | boolean>, [never]>(server.issueProof);
  const confirmBesideWallet = jest.fn(async () => false);
  const send = () => sendGift(giver, gift, { authorize, confirmBesideWallet });
  return { waits, server, device, wallet, authorize, send };
}

// The third send is refused while the first operation is unresolved. Once that has succeeded, the
// same gift counts as a new wish and makes a second operation.
test('a gift that is confirmed twice at once is one, and another one only on purpose', async () => {
  const { server, send } = setUp();
  expect(await Promise.all([send(), send()])).toMatchObject([
    { kind: 'sent' },
    { kind: 'repeated' },
  ]);
  await expect(send()).rejects.toThrow('UNRESOLVED_INTENT');
  expect(server.operations).toHaveLength(1);
  server.operations[0]!.status = 'SUCCEEDED';
  expect(await send()).toMatchObject({ kind: 'sent' });
  expect(server.operations).toHaveLength(2);
});

test.each(['QUEUED', 'SUCCEEDED'] as const)(
  'a gift that is confirmed again before the first one is answered is not paid (%s by then)',
  async (status) => {
    const { waits, server, send } = setUp();
    const answer = waits.hold('answer to chat transfer');
    const first = send();
    // Lets the first send run on until it waits for its held answer. It must be past its own
    // context request before the next line holds that name, or it would be stuck there too.
    await new Promise((resolve) => setTimeout(resolve));
    const load = waits.hold('context');
    // The second send takes its turn while the first is still unanswered, and that early turn is
    // what makes it a repetition, even if the first has succeeded by the time its context arrives.
    const second = send();
    answer();
    expect(await first).toMatchObject({ kind: 'sent' });
    server.operations[0]!.status = status;
    load();
    expect(await second).toEqual({ kind: 'repeated' });
    expect(server.operations).toHaveLength(1);
  },
);

// Only the chat message fails here. The payment has gone through, so the result is "untold" rather
// than an error that would invite a second try.
test('a chat room that can not be told keeps nobody from giving', async () => {
  const { waits, send } = setUp();
  waits.break('message');
  expect(await send()).toMatchObject({ kind: 'untold' });
});

// The gift is 12.50, so a balance of 12.49 misses it by 0.01. The flag says whether the Token is
// handed back: gone or expired ones come back as undefined, those that merely don't fit the amount
// are kept.
test.each([
  ['gone', [], false],
  ['expired', [testHolding({ token: { ...token, expiryTime: 1 }, balance: '20' })], false],
  ['worth less', [testHolding({ token, balance: '12.49' })], true],
  [
    'only given whole',
    [testHolding({ token: { ...token, tokenType: 'COUPON' }, balance: '20' })],
    true,
  ],
])('a Token that is %s by now pays nothing', async (_, assets, isLeft) => {
  const { wallet, authorize, send } = setUp();
  wallet.assets = assets;
  const asset = isLeft ? assets[0] : undefined;
  expect(await send()).toMatchObject({ kind: 'changed', material: { asset } });
  expect(authorize).not.toHaveBeenCalled();
});

// Payers are compared as accounts, not as session objects: bob is turned away before any
// authorization, while alice at revision 2 still counts as the giver.
test('a renewed session pays, another account doesn’t', async () => {
  const { device, authorize, send } = setUp();
  device.session = testSessionOf('bob');
  await expect(send()).rejects.toMatchObject({ code: 'SESSION_CHANGED' });
  expect(authorize).not.toHaveBeenCalled();
  device.session = testSessionOf('alice', { revision: 2 });
  expect(await send()).toMatchObject({ kind: 'sent' });
});
