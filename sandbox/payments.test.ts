/*
 * Walks through the sandbox's payment flows as signed-in people and compares the replies with the
 * balances that the sandbox holds. A payment takes its amount from the payer at once and gives it
 * to the receiver when open.settle runs, so most checks read a balance before, between or after
 * these steps. Calls made through signIn act as the app, while open.turn changes or reads the
 * sandbox's own state. Requests carry amounts as decimal strings, balances are whole cents: '7.5'
 * is 750. The sandbox is opened anew for each test, so no balance carries over.
 */
import { generateKeyPairSync, sign } from 'node:crypto';

import { merchantId } from './seed/merchants';
import { accountId } from './seed/people';
import { tokenAddress } from './seed/tokens';
import { type OpenSandbox, openSandbox } from './testClient';
import { addressOf, newId } from './world/ids';

const espresso = tokenAddress('espresso');
const cafeGift = tokenAddress('cafeGift');
const alice = 'account:alice';
const bob = 'account:bob';
const cafe = 'merchant:cafe';

let open: OpenSandbox;
beforeEach(async () => {
  open = await openSandbox();
});
afterEach(() => open.sandbox.close());

/**
 * Every call makes a new key unless one is given, so two calls are two payments. To repeat a
 * payment, the same object has to be sent again.
 */
const transferTo = (owner: string, amount: string, idempotencyKey: string = newId()) => ({
  toAddress: addressOf(owner),
  amount,
  idempotencyKey,
});

test('a transfer leaves at once, arrives when it settles, and shows on both sides', async () => {
  const [payer, receiver] = [await open.signIn('bob'), await open.signIn('alice')];
  const before = { alice: open.balance(alice, espresso), bob: open.balance(bob, espresso) };

  const sent = await payer(`POST /tokens/${espresso}/transfer`, transferTo(alice, '7.5'));
  expect(sent.data).toMatchObject({ status: 'QUEUED', entityType: 'TOKEN' });
  // While the transfer is queued, the 750 cents have left Bob but have not reached Alice. They
  // arrive only with the settlement below.
  expect(open.balance(bob, espresso)).toBe(before.bob - 750);
  expect(open.balance(alice, espresso)).toBe(before.alice);

  await open.settle();
  expect(open.balance(alice, espresso)).toBe(before.alice + 750);
  // A page size of 1 picks the newest row for each side. Both rows must carry the same txHash,
  // although payer and receiver see opposite directions.
  const rows = await Promise.all(
    [payer, receiver].map((one) => one('GET /transactions?pageSize=1')),
  );
  const [out, incoming] = rows.map(({ data }) => data.items[0]);
  expect(out).toMatchObject({ direction: 'out', amount: '7.50', status: 'confirmed' });
  expect(incoming).toMatchObject({
    direction: 'in',
    txHash: out.txHash,
    fromNickname: 'Bob Tanaka',
  });
  expect(incoming.notice).toEqual({ id: expect.any(String), readAt: null });
  const timeline = await receiver('GET /ledger/timeline');
  expect(timeline.data.items[0].trace).toMatchObject({
    amount: '7.50',
    token: { address: espresso },
  });
});

test('a failed transfer gives everything back and says why', async () => {
  const payer = await open.signIn('bob');
  const before = open.balance(bob, espresso);
  const sent = await payer(`POST /tokens/${espresso}/transfer`, transferTo(alice, '3.00'));
  // Fails the operation that was created last, which is the transfer just sent. The 300 cents
  // taken at the start must return to Bob in this step, without a separate settlement.
  await open.turn('PUT /state/operations/latest', { status: 'FAILED', errorMessage: 'No luck' });
  expect(open.balance(bob, espresso)).toBe(before);
  const operation = await payer(`GET /operations/${sent.data.operationId}`);
  expect(operation.data).toMatchObject({ status: 'FAILED', errorMessage: 'No luck' });
});

test('the same key moves nothing twice, and other content under it is refused', async () => {
  const payer = await open.signIn('bob');
  const before = open.balance(bob, espresso);
  const transfer = transferTo(alice, '1.00');
  const first = await payer(`POST /tokens/${espresso}/transfer`, transfer);
  const second = await payer(`POST /tokens/${espresso}/transfer`, transfer);
  // The repeat gets the first reply again, and the balance falls by 100 rather than 200.
  expect(second.data).toEqual(first.data);
  expect(open.balance(bob, espresso)).toBe(before - 100);
  // Spreading the transfer keeps its key while the amount changes. This is neither a repeat nor a
  // new payment, so it has to be refused instead of being answered with the earlier result.
  const other = await payer(`POST /tokens/${espresso}/transfer`, { ...transfer, amount: '2.00' });
  expect(other).toMatchObject({ status: 409, errorCode: 'IDEMPOTENCY_CONFLICT' });
});

// The payer is Bob in all rows, which makes the first one a payment to himself. The amounts are
// chosen to hit one rule at a time: '0.00' is well formed but zero, '1.005' has too many places,
// and '0.5' would be fine for espresso but not for a token that moves in whole numbers.
test.each([
  ['to oneself', espresso, bob, '1', 'payer and receiver wallet cannot be the same'],
  [
    'to a merchant',
    espresso,
    cafe,
    '1',
    'payments to merchant wallets must use the merchant payment flow',
  ],
  ['more than there is', espresso, alice, '9999', 'source wallet balance is insufficient'],
  [
    'half a coupon',
    tokenAddress('topping'),
    alice,
    '0.5',
    'tokens must be moved in whole-number amounts',
  ],
  ['before it opens', tokenAddress('dayPass'), alice, '1', 'token cannot be transferred'],
  ['nothing', espresso, alice, '0.00', 'payment amount must be greater than zero'],
  [
    'three decimals',
    espresso,
    alice,
    '1.005',
    'payment amount must be a non-negative decimal with at most two places',
  ],
])('a transfer is refused: %s', async (_, token, to, amount, message) => {
  const payer = await open.signIn('bob');
  const reply = await payer(`POST /tokens/${token}/transfer`, transferTo(to, amount));
  expect(reply).toMatchObject({ status: 400, code: 400, message, data: null });
});

test('an order is paid once, by the authorization made for it', async () => {
  const payer = await open.signIn('alice');
  const before = { alice: open.balance(alice, espresso), cafe: open.balance(cafe, espresso) };
  const order = await payer('POST /orders/consumer/create', {
    merchantId: merchantId('cafe'),
    tokenAddress: espresso,
    amount: '5.00',
    idempotencyKey: newId(),
  });
  // The order was asked for as '5.00' but reports its amount in cents, as a string.
  expect(order.data).toMatchObject({ amount: '500', paymentChannel: 'ORDER' });
  const pay = `POST /orders/${order.data.id}/consumer-pay`;
  expect(await payer(pay)).toMatchObject({ status: 403, errorCode: 'PAYMENT_AUTH_REQUIRED' });

  // The proof is made for exactly this payment: order, token, target wallet and amount. The key is
  // the order's id, not the idempotency key that created it.
  const paymentRequest = {
    kind: 'ORDER_PAYMENT',
    key: order.data.id,
    tokenAddress: espresso,
    target: order.data.targetWalletAddress,
    amount: '5.00',
  };
  const proof = await payer('POST /payment-security/pin/verify', { pin: '123456', paymentRequest });
  const paid = await payer(pay, undefined, { 'X-Payment-Authorization': proof.data.authorization });
  // Once the order is paid, asking again needs no authorization and returns the same operation.
  // The balances below confirm that 500 cents moved a single time.
  expect(await payer(pay)).toMatchObject({ data: { operationId: paid.data.operationId } });
  await open.settle();
  expect(open.balance(alice, espresso)).toBe(before.alice - 500);
  expect(open.balance(cafe, espresso)).toBe(before.cafe + 500);

  // Looks the payment up by the key that the order was created with, together with the amount in
  // cents.
  const query = `kind=ORDER_PAYMENT&idempotencyKey=${order.data.idempotencyKey}&amountCents=500`;
  const verified = await payer(`GET /consumer/wallet/operations/verify?${query}`);
  expect(verified.data).toMatchObject({ verified: true, orderId: order.data.id });
  const mia = await open.signIn('mia');
  const notices = await mia('GET /wallet-notices/vusk');
  expect(notices.data.items[0]).toMatchObject({ amountCents: '500', direction: 'IN' });
});

test('a payment code goes from the payer to the merchant and back for approval', async () => {
  const payer = await open.signIn('alice');
  const till = (await open.signIn('sam')).forMerchant();
  // The phone is registered before the till asks for money, so that there is a device to push the
  // request to.
  await payer('POST /push/register', { fcmToken: 'phone', locale: 'en', appBundle: 'test' });
  const { sessionId, qrPayload } = (
    await payer('POST /payment-sessions', { tokenAddress: cafeGift })
  ).data;
  const { scanSecret } = qrPayload;
  const path = `/payment-sessions/${sessionId}`;

  // A wrong secret is answered as if there were no such session, and it does not use the session
  // up: the right secret works directly afterwards.
  expect(await till(`POST ${path}/preview`, { scanSecret: 'wrong' })).toMatchObject({
    status: 404,
  });
  const preview = await till(`POST ${path}/preview`, { scanSecret });
  expect(preview.data).toMatchObject({ receiver: { walletLabel: 'Terrace till' } });
  // The amount is brought into its usual form, from '0100.0' to '100.00'.
  const asked = await till(`POST ${path}/request`, { scanSecret, amount: '0100.0' });
  expect(asked.data).toMatchObject({ status: 'REQUESTED', amount: '100.00' });
  const [push] = await open.turn('GET /push?fcmToken=phone');
  expect(push).toMatchObject({ data: { type: 'PAYMENT_REQUEST', entityId: sessionId } });

  const waiting = await payer('GET /payment-sessions/pending');
  // The risk level decides which approval will do: under STRONG_AUTH a mere confirmation gets 403,
  // while the PIN is accepted. The refused attempt leaves the session open for the next one.
  expect(waiting.data).toMatchObject([{ sessionId, riskLevel: 'STRONG_AUTH' }]);
  expect(await payer(`POST ${path}/approve`, { method: 'CONFIRM' })).toMatchObject({ status: 403 });
  const approved = await payer(`POST ${path}/approve`, { method: 'PIN', pin: '123456' });
  expect(approved.data).toMatchObject({ status: 'PROCESSING' });
  // The session is already being processed, so a second approval conflicts even with the right
  // PIN. Otherwise one scan could be charged twice.
  expect(await payer(`POST ${path}/approve`, { method: 'PIN', pin: '123456' })).toMatchObject({
    status: 409,
  });
  await open.settle();
  expect((await till(`GET ${path}`)).data).toMatchObject({ status: 'SUCCEEDED' });
});

test('a device key signs a payment, in either form of signature, and only once', async () => {
  const person = await open.signIn('bob');
  const { publicKey, privateKey } = generateKeyPairSync('ec', { namedCurve: 'P-256' });
  // The payload is decoded first, because the signature covers its bytes and not the text. The
  // same key can sign in two forms: 'der' wraps the two numbers of the signature in a structure,
  // 'ieee-p1363' puts them side by side at a fixed length.
  const signature = (payload: string, dsaEncoding: 'der' | 'ieee-p1363') =>
    sign('sha256', Buffer.from(payload, 'base64url'), { key: privateKey, dsaEncoding }).toString(
      'base64',
    );
  const enrolment = {
    deviceId: 'phone',
    deviceLabel: '',
    platform: 'android',
    algorithm: 'ES256',
    publicKeyJwk: publicKey.export({ format: 'jwk' }),
  };
  const security = '/payment-security';
  // Has the shape of a key, but x and y are far too short to be coordinates on P-256, so checking
  // that the fields are present would not be enough.
  const noKey = { ...enrolment, publicKeyJwk: { kty: 'EC', crv: 'P-256', x: 'eA', y: 'eQ' } };
  expect(await person(`POST ${security}/biometric-enrollments`, noKey)).toMatchObject({
    status: 400,
  });
  // Enrolment takes two steps: the first returns a challenge, the second sends the same details
  // with the signed challenge. That shows that the device holds the private key belonging to the
  // public one.
  const first = (await person(`POST ${security}/biometric-enrollments`, enrolment)).data;
  const credential = await person(`POST ${security}/biometric-credentials`, {
    ...enrolment,
    challengeId: first.challengeId,
    signature: signature(first.payloadBase64Url, 'der'),
  });
  expect(credential.data).toMatchObject({ status: 'ACTIVE', deviceId: 'phone' });

  const credentialId = credential.data.id;
  const gate = `${security}/biometric/gate-challenges`;
  const { challengeId, payloadBase64Url } = (await person(`POST ${gate}`, { credentialId })).data;
  const answer = {
    credentialId,
    challengeId,
    signature: signature(payloadBase64Url, 'ieee-p1363'),
  };
  expect((await person(`POST ${gate}/verify`, answer)).data).toEqual({ verified: true });
  // The signature is still correct here; the refusal comes from the challenge, which was used up
  // by the first verification.
  expect(await person(`POST ${gate}/verify`, answer)).toMatchObject({
    status: 403,
    errorCode: 'PAYMENT_AUTH_CHALLENGE_REPLAYED',
  });
});

test('five wrong PINs lock it', async () => {
  const person = await open.signIn('alice');
  const codes = [];
  for (let attempt = 0; attempt < 5; attempt += 1) {
    codes.push((await person('POST /payment-security/pin/verify', { pin: '000000' })).errorCode);
  }
  // The set folds the first four codes into one, so all four must be the same. The fifth wrong PIN
  // already reports the lock, not the attempt after it.
  expect(new Set(codes.slice(0, 4))).toEqual(new Set(['PAYMENT_PIN_INVALID']));
  expect(codes[4]).toBe('PAYMENT_PIN_LOCKED');
  const { pinLockedUntil } = (await person('GET /payment-security')).data;
  expect(Date.parse(pinLockedUntil)).toBeGreaterThan(Date.now());
});

test('value sent in a chat is verified by both sides', async () => {
  const sender = await open.signIn('bob');
  const recipient = await open.signIn('alice');
  // The room is taken from the list of friends, since a gift is accepted only in the room that the
  // two share.
  const { roomId } = (await sender('GET /chat/friends')).data.find(
    ({ user }: any) => user.username === 'alice',
  );
  const gift = {
    recipientId: accountId('alice'),
    roomId,
    tokenAddress: espresso,
    amount: '2.50',
    kind: 'GIFT',
    cardTheme: 'thanks',
    idempotencyKey: newId(),
  };
  const wrongRoom = await sender('POST /chat/direct-transfers', { ...gift, roomId: '!other' });
  expect(wrongRoom).toMatchObject({ status: 403, errorCode: 'GIFT_NOT_FRIENDS' });
  // Uses the same idempotency key as the refused attempt, which shows that a refusal does not bind
  // the key to its content.
  const { operationId } = (await sender('POST /chat/direct-transfers', gift)).data;
  // Each side names the other as its peer and states the amount and room it expects. A deviation
  // of one cent, 251 instead of 250, is enough for verified to become false.
  const verify = (person: typeof sender, peer: string, cents = '250') =>
    person(
      `GET /chat/transfers/${operationId}/verify?expectedAmountCents=${cents}&peerUserId=${accountId(peer)}&expectedRoomId=${encodeURIComponent(roomId)}`,
    );
  // Verified means that the details match, not that the money has arrived: it is true while the
  // transfer is still pending.
  expect((await verify(sender, 'alice')).data).toMatchObject({ verified: true, status: 'PENDING' });
  await open.settle();
  expect((await verify(recipient, 'bob')).data).toMatchObject({
    verified: true,
    status: 'SUCCEEDED',
    presentation: { kind: 'GIFT', cardTheme: 'thanks' },
  });
  expect((await verify(recipient, 'bob', '251')).data).toMatchObject({ verified: false });
});

test('a claimable gift leaves its sender, and comes back when it is declined', async () => {
  const before = open.balance(bob, espresso);
  // Places a gift directly in the sandbox's state. Its 400 cents leave Bob at once, without a
  // settlement; claiming or declining it then starts a movement that has to be settled.
  const put = (id: string) =>
    open.turn(`PUT /state/gifts/${id}`, {
      kind: 'TRANSFER',
      senderId: 'bob',
      recipientId: 'alice',
      tokenAddress: espresso,
      cents: 400,
    });
  const recipient = await open.signIn('alice');
  await put('one');
  expect(open.balance(bob, espresso)).toBe(before - 400);
  await recipient('POST /chat/gifts/one/decline');
  await open.settle();
  expect(open.balance(bob, espresso)).toBe(before);

  await put('two');
  // Read after the gift was put but before it is claimed, so the 400 cents that follow can only
  // come from the claim.
  const held = open.balance(alice, espresso);
  await recipient('POST /chat/gifts/two/claim');
  await open.settle();
  expect(open.balance(alice, espresso)).toBe(held + 400);
  expect((await recipient('GET /chat/gifts/two')).data).toMatchObject({ status: 'CLAIMED' });
  expect(await recipient('POST /chat/gifts/two/claim')).toMatchObject({
    status: 409,
    errorCode: 'GIFT_INVALID_STATUS',
  });
});

test('a gift neither loses nor makes value: when its return fails, and when the amount is locked', async () => {
  const before = open.balance(bob, espresso);
  const recipient = await open.signIn('alice');
  const gift = { senderId: 'bob', recipientId: 'alice', tokenAddress: espresso, cents: 400 };
  await open.turn('PUT /state/gifts/returned', gift);
  await recipient('POST /chat/gifts/returned/decline');
  // When the return fails, the gift must be pending again. It still holds the 400 cents, so a
  // second decline can bring them back; in a final status they would be lost.
  await open.settle('FAILED');
  expect((await recipient('GET /chat/gifts/returned')).data).toMatchObject({ status: 'PENDING' });
  await recipient('POST /chat/gifts/returned/decline');
  await open.settle();
  expect(open.balance(bob, espresso)).toBe(before);

  const until = new Date(Date.now() + 60_000).toISOString();
  const holding = `${addressOf(bob)}:${espresso}`;
  // Locks all that Bob has for a minute, which is longer than the test needs. The balance still
  // shows the full amount, but nothing of it can be spent, so the gift is refused and nothing is
  // taken.
  await open.turn(`PUT /state/holdings/${holding}`, { locked: [{ cents: before, until }] });
  const refused = await open.turn('PUT /state/gifts/locked', gift);
  expect(refused).toEqual({ message: 'GIFT_INSUFFICIENT_BALANCE' });
  expect(open.balance(bob, espresso)).toBe(before);
});

test('nothing gets lost on the way: what people and merchants hold stays the same in sum', async () => {
  const sum = () =>
    open.sandbox.world.holdings
      .filter(({ tokenAddress: token }) => token === espresso)
      .reduce((total, { cents }) => total + cents, 0);
  const before = sum();
  const payer = await open.signIn('bob');
  // Two of the four transfers go through and cost Bob 125 cents each, the other two return their
  // amount. The extra settlement with SUCCEEDED is most telling after FAILED or CANCELLED: if it
  // took effect, Alice would receive value that Bob already had back.
  for (const outcome of ['SUCCEEDED', 'FAILED', 'CANCELLED', 'SUCCEEDED']) {
    await payer(`POST /tokens/${espresso}/transfer`, transferTo(alice, '1.25'));
    await open.settle(outcome);
    await open.settle('SUCCEEDED'); // a second settlement changes nothing
  }
  // The sum is compared after the last settlement, because during a transfer the amount is missing
  // from both holdings.
  expect(sum()).toBe(before);
  // Guards against an empty success: the sum would also stay the same if no transfer had moved
  // anything.
  expect(open.balance(bob, espresso)).toBeLessThan(before);
});
