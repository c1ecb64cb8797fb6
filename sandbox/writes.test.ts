/*
 * Sends requests to a sandbox as various seeded people and checks both the answers and what the
 * writes leave behind. A long table covers single requests, one per row; the three tests after it
 * follow longer exchanges. The sandbox is opened once for the file, so passwords, friendships and
 * balances changed by one row or test are still changed in the next. Names of seeded people,
 * groups and Tokens are turned into ids and addresses by the same helpers throughout.
 */
import { merchantId } from './seed/merchants';
import { accountId } from './seed/people';
import { tokenAddress } from './seed/tokens';
import { type OpenSandbox, openSandbox } from './testClient';
import { addressOf, idOf, newId } from './world/ids';

/**
 * Opened once and not reset between tests. Frank's second set-password is refused with 409 only
 * because the row before it set one, so a row run alone can give another result.
 */
let open: OpenSandbox;
beforeAll(async () => {
  open = await openSandbox();
});
afterAll(() => open.sandbox.close());

const gift = tokenAddress('cafeGift');
const cafe = merchantId('cafe');
/**
 * A path without its method: rows put the method before it and the action behind, as in PATCH,
 * this path and /notifications.
 */
const brunch = `/chat/groups/${idOf('group:Sunday Brunch')}`;
/**
 * The activity is Carol's favorite of the guide post, so its id is made from her handle and the id
 * of that post.
 */
const guide = `/ledger/favorite-activities/${idOf(`favorite:carol:${idOf('post:guide')}`)}`;
const bobsFriendship = `/chat/friends/${idOf('friendship:alice:bob')}`;
const bobsWallet = addressOf('account:bob');
/**
 * Three contacts, because the recovery rows count them. Without Bob two remain, and setup with
 * threshold 2 answers 400; all three with threshold 3 are accepted. Deleting Bob afterwards leaves
 * two, and recovery is reported as not enabled.
 */
const contacts = ['bob', 'carol', 'mia'].map((handle) => ({
  address: addressOf(`account:${handle}`),
  nickname: handle,
}));
/**
 * The full shape of a refusal, for rows where the wording matters too. Rows that give only a
 * status or an errorCode leave the message open.
 */
const refused = (status: number, message: string) => ({ status, message, data: null });
const done = { status: 200, code: 0, data: {} };

// One after the other in one world: a row may build on those above it.
test.each<[account: string, request: string, body: object | undefined, expected: object]>([
  ['frank', 'POST /auth/set-password', { newPassword: 'Frank1234' }, done],
  [
    'frank',
    'POST /auth/set-password',
    { newPassword: 'Frank1234' },
    refused(409, 'Password already set'),
  ],
  [
    'frank',
    'POST /auth/change-password',
    { oldPassword: 'x', newPassword: 'Y' },
    refused(400, 'current password is incorrect'),
  ],

  [
    'alice',
    'PUT /consumer/profile',
    { location: '', regionCountryCode: 'fr' },
    { data: { location: '', regionCountryCode: 'FR', bio: expect.any(String) } },
  ],
  ['alice', 'PUT /consumer/profile', { regionCountryCode: 'FRA' }, { status: 400 }],
  ['alice', 'POST /consumer/moderation/blocks', { blockedId: 'erin', blockedType: 'user' }, done],
  [
    'alice',
    'GET /consumer/moderation/blocks',
    undefined,
    { data: [{ blockedId: accountId('erin') }] },
  ],
  [
    'erin',
    'POST /chat/friends/requests',
    { addresseeId: 'alice', source: 'QR' },
    { errorCode: 'FRIEND_REQUESTS_CLOSED' },
  ],
  ['alice', 'DELETE /consumer/moderation/blocks/erin', undefined, done],
  ['alice', 'POST /consumer/moderation/reports', { targetType: 'user', targetId: 'erin' }, done],
  ['alice', 'POST /consumer/balances/sync', { tokenAddress: gift }, done],

  [
    'bob',
    `POST /campaigns/${idOf('campaign:welcome')}/claim`,
    undefined,
    refused(409, 'Join the campaign first'),
  ],
  ['bob', `POST /campaigns/${idOf('campaign:welcome')}/join`, undefined, done],
  [
    'bob',
    `POST /campaigns/${idOf('campaign:welcome')}/claim`,
    undefined,
    { data: { entityType: 'CAMPAIGN', status: 'QUEUED' } },
  ],
  [
    'bob',
    `POST /campaigns/${idOf('campaign:summer')}/join`,
    undefined,
    refused(409, 'This campaign has ended'),
  ],

  ['alice', 'POST /push/dropbox/read', { through: new Date().toISOString() }, done],
  ['alice', 'POST /push/badge', { chatUnread: 7 }, { data: { chat: 7, dropbox: 0 } }],
  ['alice', 'POST /push/flyer/read', { tokenAddress: tokenAddress('festival') }, done],
  ['alice', 'POST /wallet-notices/consumer/read-all', undefined, done],
  ['alice', 'GET /push/badge', undefined, { data: { notices: 2 } }], // those about tickets, which it did not ask for
  ['alice', 'POST /wallet-notices/consumer/read-all?ticketNotices=1', undefined, done],
  ['alice', 'GET /push/badge', undefined, { data: { total: 7, notices: 0 } }],

  [
    'bob',
    'POST /payments/qr/resolve-consumer',
    { publicId: 'alice' },
    { data: { walletAddress: addressOf('account:alice') } },
  ],
  ['bob', 'POST /payments/qr/merchant', {}, { status: 403 }],
  [
    'alice',
    'POST /tokens/resolve-recipient',
    { identifier: 'BOB@example.test' },
    { data: { username: 'bob', walletAddress: bobsWallet } },
  ],
  [
    'alice',
    'POST /tokens/resolve-recipient',
    { identifier: 'nobody' },
    refused(404, 'Recipient not found'),
  ],
  [
    'bob',
    'POST /orders/consumer/create',
    { merchantId: merchantId('noodles'), tokenAddress: tokenAddress('topping'), amount: '0.5' },
    refused(400, 'tokens must be moved in whole-number amounts'),
  ],
  [
    'bob',
    `POST /tokens/${gift}/discount-purchase`,
    { amount: '20', lockDays: 31 },
    refused(400, 'This lock period is not available'),
  ],
  [
    'bob',
    `POST /tokens/${gift}/discount-purchase`,
    { amount: '20', lockDays: 30 },
    { data: { entityType: 'TOKEN' } },
  ],
  [
    'bob',
    `GET /discard/quote/${tokenAddress('member')}`,
    undefined,
    { errorCode: 'DISCARD_TOKEN_NOT_TRANSFERABLE' },
  ],

  ['alice', 'POST /recovery/setup', { contacts: contacts.slice(1), threshold: 2 }, { status: 400 }],
  [
    'alice',
    'POST /recovery/setup',
    { contacts, threshold: 3 },
    { data: { enabled: true, threshold: 3 } },
  ],
  ['alice', 'POST /recovery/contacts', contacts[0], refused(409, 'This contact already exists')],
  ['alice', `DELETE /recovery/contacts/${bobsWallet}`, undefined, { data: { enabled: false } }],

  ['alice', `PATCH ${bobsFriendship}/remark`, { remark: null }, done],
  ['alice', 'PATCH /chat/users/dave/remark', { remark: 'Book club' }, done],
  ['alice', 'GET /chat/users/dave', undefined, { data: { remark: 'Book club' } }],
  ['alice', `DELETE ${bobsFriendship}`, undefined, done],
  [
    'bob',
    'GET /chat/users/alice',
    undefined,
    { data: { friendshipStatus: 'NONE', friendshipId: null } },
  ],
  [
    'alice',
    'POST /chat/friends/requests',
    { addresseeId: 'bob', source: 'SEARCH' },
    { data: { status: 'ACCEPTED', roomId: expect.any(String) } },
  ],
  ['alice', 'PUT /chat/settings', { friendPermission: 'OPEN' }, done],
  [
    'sam',
    'POST /chat/friends/requests',
    { addresseeId: 'alice', source: 'QR' },
    { data: { status: 'ACCEPTED' } },
  ],
  ['bob', `POST /chat/merchants/${cafe}/room`, undefined, { data: { roomId: expect.any(String) } }],
  ['bob', `POST /chat/merchants/${merchantId('hair')}/room`, undefined, { status: 403 }],

  ['alice', `PATCH ${brunch}/notifications`, { muted: true }, done],
  ['alice', `GET ${brunch}`, undefined, { data: { muted: true } }],
  ['bob', `POST ${brunch}/invite`, { userIds: [accountId('frank')] }, { status: 403 }],
  ['alice', `POST ${brunch}/invite`, { userIds: [accountId('frank')] }, done],
  ['frank', `POST ${brunch}/respond`, { accept: false, requestId: newId() }, done],
  [
    'alice',
    `POST /chat/groups/${idOf('group:Film Nerds')}/respond`,
    { accept: true, requestId: newId() },
    { status: 410 },
  ],

  ['alice', `PUT ${guide}/like`, undefined, done],
  ['alice', `GET ${guide}/interactions`, undefined, { data: { likedByMe: true, likesCount: 1 } }],
  ['bob', `PUT /ledger/favorites/PROFILE/alice`, undefined, { data: { favorited: true } }],
  [
    'bob',
    `GET /ledger/favorites/PROFILE/${accountId('alice')}`,
    undefined,
    { data: { favorited: true } },
  ],
  ['bob', 'PUT /ledger/favorites/MERCHANT/unknown', undefined, { status: 404 }],
  [
    'alice',
    'POST /ledger/link-preview',
    { url: 'https://shoes.example/red' },
    { data: { title: 'shoes.example' } },
  ],
  [
    'alice',
    'POST /ledger/link-preview',
    { url: 'https://fail.example' },
    refused(422, 'This page could not be read'),
  ],
  ['alice', 'PUT /ledger/settings', { traceCard: 'SELF' }, done],
  ['mia', 'GET /ledger/users/alice/traces', undefined, { status: 403 }],
])('%s: %s %j', async (account, request, body, expected) => {
  // Each row signs in for itself, so neighbouring rows can act as different people. What carries
  // over between them is the state of the sandbox.
  const person = await open.signIn(account);
  // A partial match: fields of the answer that the row doesn't name are ignored, so an expectation
  // of status 400 alone says nothing about the message.
  expect(await person(request, body)).toMatchObject(expected);
});

test('a merchant sees its inventory, hands Tokens out and shows its own code', async () => {
  const mia = await open.signIn('mia');
  // One person acting for two of her merchants. The first may distribute the gift Token, the
  // second gets 403 for the same request, so the right depends on the merchant chosen and not on
  // who is signed in.
  const [own, shop] = [mia.forMerchant(0), mia.forMerchant(1)];
  expect((await own('GET /tokens?pageSize=100')).data).toMatchObject({ total: 2 });
  const code = (await shop('POST /payments/qr/merchant', {})).data;
  expect(code).toMatchObject({ type: 'merchant_receive', walletType: 'STAFF' });
  // Fields that have no value must be left out of the code, not sent as null.
  expect(Object.values(code)).not.toContain(null);

  // Taken before any distribution, since rows above may already have changed Bob's balance; the
  // check below compares the difference and not a fixed sum.
  const before = open.balance('account:bob', gift);
  const distribution = { targetAddress: bobsWallet, amount: '3', idempotencyKey: '0'.repeat(32) };
  const path = `POST /tokens/${gift}/distributions`;
  expect(await shop(path, distribution)).toMatchObject({ status: 403 });
  const first = await own(path, distribution);
  // The same body with the same idempotencyKey must give the first answer again instead of
  // starting a second distribution.
  expect(await own(path, distribution)).toMatchObject({ data: first.data });
  await open.settle();
  // An amount of 3 is 300 cents. Three requests were sent, but the refused one and the repeated
  // one must add nothing; a second payout would show here as 600.
  expect(open.balance('account:bob', gift)).toBe(before + 300);
  const bob = await open.signIn('bob');
  const feed = (await bob(`GET /consumer/merchants/${cafe}/feed`)).data.items;
  // The distribution is expected at the head of the feed, so an event that is added later in this
  // test, before the feed is read, could push it down.
  expect(feed[0]).toMatchObject({ kind: 'DISTRIBUTION', assetAddress: gift });
});

// Takes a quote, sends its fields back as the confirmation and follows the discard to its end. A
// confirmation that differs from the quote must be refused, and a repeated one must not discard
// twice.
test('what is discarded goes back to its issuer, at the quote of today', async () => {
  const bob = await open.signIn('bob');
  const token = tokenAddress('topping');
  const quote = (await bob(`GET /discard/quote/${token}`)).data;
  // The field is renamed because tokenAddress is already the imported function, which this test
  // calls above; the next line gives it its name back for the request.
  const { tokenAddress: address, amount, collectorAddress, network, chainId } = quote;
  const wish = { tokenAddress: address, amount, collectorAddress, network, chainId };
  const confirm = (body: object) => bob('POST /discard/confirm', body);
  // Only the amount differs from the quote. This attempt has its own key, so the confirmation
  // under key b starts fresh.
  const changed = await confirm({ ...wish, amount: '99', idempotencyKey: 'a' });
  expect(changed).toMatchObject({ status: 409, errorCode: 'DISCARD_QUOTE_CHANGED' });
  const first = await confirm({ ...wish, idempotencyKey: 'b' });
  expect((await confirm({ ...wish, idempotencyKey: 'b' })).data).toEqual(first.data);
  await open.settle();
  // The intent is looked up by the idempotencyKey of the confirmation, here b.
  expect((await bob('GET /discard/intents/b')).data).toMatchObject({ status: 'SUCCEEDED' });
  // An array is matched by length as well, so Bob's history must hold exactly one discard: neither
  // the refused attempt nor the repeated one may appear. Another discard by Bob earlier in this
  // file would break this line.
  expect((await bob('GET /discard/history')).data.items).toMatchObject([{ remainingBalance: '0' }]);
});

test('the owner of a wallet approves what the web console asks for', async () => {
  const mia = await open.signIn('mia');
  const { contextId } = (await mia('GET /auth/wallets')).data.contexts[1];
  const wish = { action: 'CHANGE_PASSWORD', newPassword: 'Changed123', contextId };
  // Stands in for the web console: it puts the wish into the sandbox's state and gets back the id
  // and scanSecret that the phone's requests need.
  const { id, scanSecret } = await open.turn('PUT /state/accountActions/desk', wish);
  const path = `POST /auth/account-action/sessions/${id}`;
  // Sam sends the right secret and is still refused, since the wish concerns a wallet of Mia's.
  // Her own scan afterwards must still work, so his attempt may not use up the session.
  expect(await (await open.signIn('sam'))(`${path}/scan`, { scanSecret })).toMatchObject({
    status: 403,
  });
  expect((await mia(`${path}/scan`, { scanSecret })).data).toMatchObject({
    status: 'SCANNED',
    contextId,
  });
  // Approval repeats both the secret and the contextId, and comes after the scan. The answer is
  // compared as a whole: it may hold nothing but the status.
  expect((await mia(`${path}/approve`, { scanSecret, contextId })).data).toEqual({
    status: 'APPROVED',
  });
  const credentials = { email: 'mia@example.test', password: 'Changed123' };
  // Logging in with the new password shows that approval really changed it. It stays changed, so a
  // test added below would find Mia with Changed123.
  expect(await open.anonymous('POST /auth/login/unified', credentials)).toMatchObject({ code: 0 });
});
