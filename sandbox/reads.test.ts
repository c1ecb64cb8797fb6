/*
 * Opens one sandbox and checks what its read routes answer against the seeded data. One table
 * lists what alice reads, another what is refused to whom; further tests cover anonymous readers,
 * dead tokens and paging. They all share that sandbox, so what a test writes stays for those after
 * it. Exact totals such as the 45 transactions rest on the seed alone, which is why the tests that
 * write stand behind the tables.
 */
import { merchantId } from './seed/merchants';
import { accountId } from './seed/people';
import { tokenAddress } from './seed/tokens';
import { type OpenSandbox, openSandbox } from './testClient';
import { addressOf, idOf } from './world/ids';

let open: OpenSandbox;
/**
 * Sends "METHOD path", with a body if there is one, as alice. It is set only once beforeAll has
 * run, so tests can call it but the tables can't.
 */
let alice: Awaited<ReturnType<OpenSandbox['signIn']>>;

beforeAll(async () => {
  open = await openSandbox();
  alice = await open.signIn('alice');
});
// Closed once at the very end, because every test uses the same sandbox.
afterAll(() => open.sandbox.close());

const text = expect.any(String);
/**
 * Asks for at least one item with these fields, wherever it stands; a plain array in toMatchObject
 * would fix length and order too.
 */
const some = (item: object) => expect.arrayContaining([expect.objectContaining(item)]);
/**
 * These are worked out from names while the file loads, because the rows of test.each are built
 * before beforeAll opens the sandbox.
 */
const espresso = tokenAddress('espresso');
const gift = tokenAddress('cafeGift');
const ramen = tokenAddress('ramen');
const cafe = merchantId('cafe');
const post = idOf('post:sunrise');

// toMatchObject lets objects have more fields than are named, but arrays must have the same
// length: [] means no items at all and [{}, {}] exactly two. So the row with limit=2 proves the
// page size, while some(...) leaves the length open. One row writes the id of a post in capitals
// and still has to find it.
test.each<[string, unknown]>([
  ['/auth/whoami', { userId: accountId('alice'), contexts: [{ contextId: 'personal' }] }],
  ['/auth/contexts', { defaultContextId: 'personal' }],
  ['/consumer/profile', { id: 'alice', nickname: 'Alice Morgan', regionCountryCode: 'CA' }],
  ['/consumer/profile/qr', { id: 'alice' }],
  ['/places/autocomplete?input=tor&language=en', [{ placeId: text, description: text }]],

  ['/consumer/assets?source=personal', some({ allowedActions: expect.anything() })],
  [`/consumer/assets/${espresso}`, { usagePrice: '2.50', allowedActions: { canRedeem: true } }],
  [`/consumer/assets/${ramen}`, { balance: '0.00', allowedActions: { canTransfer: false } }],
  [`/consumer/assets/${tokenAddress('festival')}`, { isExpired: true, balance: '1' }],
  [`/consumer/assets/${tokenAddress('dayPass')}`, { allowedActions: { canTransfer: false } }],
  [`/consumer/cards/${ramen}`, { balance: '0.00', merchant: { name: 'Night Owl Noodles' } }],
  ['/consumer/wallet/recommendations', { regionMode: 'REGIONAL', items: some({ rank: 0 }) }],
  ['/consumer/merchants?page=1&pageSize=50', { total: 7 }],
  [`/consumer/merchants/${cafe}`, { tokenBalances: some({ holderCount: expect.any(Number) }) }],
  [`/consumer/merchants/${cafe}/feed?view=assets`, { items: some({ kind: 'AIRDROP' }) }],
  [`/consumer/merchants/${cafe}/airdrops`, { items: [{ myStatus: 'CLAIMABLE' }] }],
  [`/consumer/merchants/${cafe}/airdrops/${idOf('airdrop:slice')}`, { remainingCount: 163 }],
  ['/discover/merchants?search=READ', { items: [{ name: 'City Books' }] }],
  ['/discover/tokens?search=lumen', { total: 3 }],

  ['/campaigns/active', { total: 3 }],
  ['/campaigns/my', { items: [{ claimed: false, claimedAt: null }], pageSize: 20 }],
  [`/campaigns/${idOf('campaign:summer')}`, { status: 'ENDED', amountPerUser: '4.00' }],
  ['/dropbox?pageSize=3', { total: 7, readThrough: text, items: some({ amount: '500' }) }],
  [`/public-claims/${idOf('public-claim:open')}/mine`, null],

  ['/transactions?pageSize=5', { total: 45, items: some({ status: 'pending' }) }],
  ['/transactions?search=bob', { items: some({ fromNickname: 'Bob Tanaka' }) }],
  ['/transactions/0x00', []],
  [`/address-lookup?address=${addressOf('sub-wallet:cafe')}`, { owner: { type: 'SUB_WALLET' } }],
  ['/address-lookup?address=0x01', { address: '0x01' }],
  ['/payments/qr/receive', { type: 'user_receive', walletAddress: addressOf('account:alice') }],
  ['/payment-security', { pinConfigured: true, pinLockedUntil: null, biometricCredentials: [] }],
  ['/payment-sessions/pending', []],
  ['/tokens', { items: [], total: 0 }],
  [`/tokens/${gift}`, { discountPeriods: [{ lockDays: 30 }, { lockDays: 90 }, { lockDays: 180 }] }],
  ['/consumer/wallet/operations/verify?kind=TRANSFER&idempotencyKey=none', { verified: false }],

  ['/discard/status', { available: true }],
  [`/discard/quote/${espresso}`, { network: 'Q7X', chainId: 1142 }],
  ['/discard/intents/none', null],
  ['/discard/history', { items: [] }],

  ['/event-tickets/mine?page=1', { paidOrders: some({ status: 'HELD', payable: true }) }],
  [
    `/event-tickets/session/${idOf('ticket-session:premiere')}`,
    { personalAvailability: { issued: 0, remaining: 0 } },
  ],
  ['/memberships/mine', some({ level: 'VIP', historyNext: text })],
  ['/recovery/config', { enabled: false }],

  ['/chat/friends', some({ remark: 'Bobby', roomId: text })],
  ['/chat/friends/requests?direction=incoming', [{ user: { username: 'dave' } }]],
  ['/chat/friends/requests?includeHistory=true', some({ status: 'REJECTED' })],
  ['/chat/users/search?q=eri', [{ username: 'erin', friendshipStatus: 'NONE' }]],
  ['/chat/users/dave', { friendshipStatus: 'PENDING_INCOMING', isSelf: false }],
  ['/chat/settings', { friendPermission: 'REQUIRE_APPROVAL', chatSearchable: true }],
  ['/chat/merchant-rooms', [{ merchant: { name: 'Corner Cafe' } }]],
  ['/chat/rooms/!unknown/merchant', null],
  ['/chat/groups', some({ membership: 'INVITED', name: 'Book Club' })],
  ['/chat/groups/capabilities', { enabled: true }],
  ['/chat/groups/candidates?q=', some({ username: 'bob' })],
  [
    `/chat/groups/${idOf('group:Sunday Brunch')}`,
    { role: 'OWNER', memberCount: 5, members: some({ role: 'OWNER' }) },
  ],

  ['/push/badge', { chat: expect.any(Number), dropbox: 3 }],
  ['/wallet-notices/personal/channel', { systemRoomId: text, botUserId: text }],
  ['/wallet-notices/personal/summary', { available: true, unreadCount: expect.any(Number) }],
  ['/wallet-notices/personal?limit=2', { items: [{}, {}], nextCursor: text }],
  ['/wallet-notices/consumer', { items: some({ kind: 'FRIEND_REQUEST', targetKind: 'PROFILE' }) }],
  ['/wallet-notices/consumer/summary?ticketNotices=1', { lastNotice: { id: text } }],

  ['/ledger/timeline', { items: some({ kind: 'trace' }), nextCursor: text }],
  [`/ledger/posts/${post.toUpperCase()}`, { video: { status: 'READY' }, isMine: true }],
  [`/ledger/posts/${post}/interactions`, { likesCount: 4, commentsCount: 25 }],
  ['/ledger/search?q=noodles', { items: [{ visibility: 'FRIENDS' }] }],
  ['/ledger/settings', { traceCard: 'ALL' }],
  [
    '/ledger/users/bob/profile',
    { relation: 'friend', heldAssets: some({ merchantName: 'City Books' }), roomId: text },
  ],
  ['/ledger/users/bob/feed', { items: some({ isMine: false }) }],
  ['/ledger/users/dave/traces', { items: [] }],
  ['/ledger/users/alice/favorites?limit=50', { items: some({ availability: 'UNAVAILABLE' }) }],
  [`/ledger/favorites/TOKEN/${ramen}`, { favorited: true }],
  ['/consumer/moderation/blocks', []],
])('alice reads %s', async (path, data) => {
  // The data sits in an envelope, so a row that expects null or [] also has to come with status
  // 200 and code 0: finding nothing is no failure there.
  expect(await alice(`GET ${path}`)).toMatchObject({ status: 200, code: 0, message: 'ok', data });
});

test('everybody may read claims, welcome gifts and names of business types', async () => {
  const claim = idOf('public-claim:open');
  expect(await open.anonymous(`GET /public-claims/${claim}`)).toMatchObject({
    data: { id: claim, amountPerClaim: '250', status: 'ACTIVE' },
  });
  expect(await open.anonymous(`GET /public-claims/welcome/${cafe}`)).toMatchObject({
    data: { title: 'Welcome to the Corner Cafe' },
  });
  expect(await open.anonymous('GET /discover/business-types')).toMatchObject({
    data: { labels: { fr: { food: 'Restauration' } } },
  });
});

// status and code can differ: an unknown chat gift answers with status 200 but code 404. The
// secret post gives bob the same status as a path that doesn't exist, whereas erin's traces answer
// alice with 403.
test.each<[string, string, object]>([
  ['alice', '/consumer/assets/0x00', { status: 404 }],
  ['alice', '/ledger/users/erin/traces', { status: 403 }],
  ['alice', '/wallet-notices/vusk/summary', { status: 404 }],
  ['alice', '/chat/gifts/unknown', { status: 200, code: 404, data: null }],
  [
    'bob',
    `/event-tickets/session/${idOf('ticket-session:tasting')}`,
    { status: 403, errorCode: 'TICKET_INVITATION_REQUIRED', message: 'TICKET_INVITATION_REQUIRED' },
  ],
  ['bob', `/ledger/posts/${idOf('post:secret')}`, { status: 404, data: null }],
  ['bob', '/unknown', { status: 404 }],
])('%s is refused %s', async (account, path, refusal) => {
  const person = await open.signIn(account);
  expect(await person(`GET ${path}`)).toMatchObject(refusal);
});

test('only a missing or dead token answers 401, and then without a message', async () => {
  // Compared with toEqual, so a further field with a value fails the test; toMatchObject would let
  // it pass.
  const expected = { status: 401, code: 401, message: '', data: null };
  expect(await open.anonymous('GET /auth/whoami')).toEqual(expected);
  // Frank has to sign in before the sessions are listed, or the one behind his token would be
  // missing from the list and stay alive. No other test here uses him, so ending all his sessions
  // disturbs nobody.
  const frank = await open.signIn('frank');
  const sessions = await open.turn(`GET /state/sessions?accountId=${accountId('frank')}`);
  for (const { id } of sessions) {
    await open.turn(`PUT /state/sessions/${id}`, { alive: false });
  }
  expect(await frank('GET /auth/whoami')).toEqual(expected);
});

// If the cursor were a count, 20 would now point at an item already seen: the new post pushes the
// twentieth item down to position 21, and the second page would begin with it. So no id of the
// first page may turn up in the second.
test('a list goes on behind the last item, also when new ones have come', async () => {
  const ids = ({ data }: { data: { items: { id: string }[] } }) => data.items.map(({ id }) => id);
  const first = await alice('GET /ledger/timeline');
  await alice('POST /ledger/posts', { text: 'Hello', images: [], visibility: 'PUBLIC' });
  const second = await alice(`GET /ledger/timeline?cursor=${first.data.nextCursor}`);
  // Both pages have to be full, so alice needs at least 40 entries in her timeline. An empty
  // second page would pass the last check without proving anything.
  expect(ids(first)).toHaveLength(20);
  expect(ids(second)).toHaveLength(20);
  expect(ids(second).filter((id) => ids(first).includes(id))).toEqual([]);
});
