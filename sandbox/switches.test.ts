/*
 * Turns each switch from outside and checks what ordinary clients then see. Every test gets its
 * own sandbox and a signed-in bob; `open.turn` works the switches, while `bob`, other signed-in
 * accounts and a plain chat client ask the endpoints under test. The tests on rules come first,
 * then those on the log, hand-made records, sessions, chat, bulk filling, the clock and reset.
 * Tests with a waiting request start it without `await`, watch the log until it hangs, and only
 * then turn the next switch.
 */
import { merchantId } from './seed/merchants';
import { accountId } from './seed/people';
import { tokenAddress } from './seed/tokens';
import { type OpenSandbox, openSandbox } from './testClient';
import { addressOf, idOf, newAddress, newId } from './world/ids';
import { NOTICE_BOT, noticeRoomOf } from './world/rooms';

/** Lists that show the whole world to somebody. */
const LISTS = [
  '/auth/whoami',
  '/campaigns/active',
  '/campaigns/my',
  '/chat/friends',
  '/chat/friends/requests?direction=incoming',
  '/chat/groups',
  '/chat/users/search?q=a',
  '/consumer/assets',
  '/consumer/merchants',
  `/consumer/merchants/${merchantId('cafe')}/airdrops`,
  `/consumer/merchants/${merchantId('cafe')}/feed`,
  '/consumer/moderation/blocks',
  '/consumer/wallet/recommendations',
  '/discover/merchants',
  '/discover/tokens',
  '/dropbox',
  '/event-tickets/mine',
  '/ledger/timeline',
  `/ledger/users/${accountId('alice')}/favorites`,
  '/memberships/mine',
  '/transactions',
  '/wallet-notices/consumer',
  '/wallet-notices/personal',
];

/**
 * Both are assigned anew before each test, so a test may end bob's sessions or change his profile
 * and the next one still starts with a freshly signed-in bob.
 */
let open: OpenSandbox;
let bob: Awaited<ReturnType<OpenSandbox['signIn']>>;
beforeEach(async () => {
  open = await openSandbox();
  bob = await open.signIn('bob');
});
// Runs after a failed test too, so a sandbox doesn't outlive its test.
afterEach(() => open.sandbox.close());

/**
 * Gives back the rule's `id`, which is needed to remove that one rule. Await it before sending the
 * request it should bend.
 */
const rule = (given: object) => open.turn('POST /rules', given);

test('a lost answer leaves the payment booked, and its key finds it', async () => {
  const espresso = tokenAddress('espresso');
  // The star stands for the token's address. `drop` loses the answer but not the work: the
  // transfer is carried out all the same.
  await rule({ match: { method: 'POST', path: '/tokens/*/transfer' }, answer: 'drop' });
  const transfer = { toAddress: addressOf('account:alice'), amount: '1', idempotencyKey: 'once' };
  await expect(bob(`POST /tokens/${espresso}/transfer`, transfer)).rejects.toThrow();
  // The amount '1' of the transfer is looked up as 100 cents, and the key is what the client still
  // has after losing the answer.
  const query = 'kind=TRANSFER&idempotencyKey=once&amountCents=100';
  const found = await bob(`GET /consumer/wallet/operations/verify?${query}`);
  expect(found.data).toMatchObject({ verified: true, status: 'QUEUED' });
});

// Each row holds a name, the part of the rule that bends the answer, and the fields bob must then
// see. An answer without `message` arrives with an empty one, and a patch leaves the HTTP status
// alone: `code` 1 still comes with 200.
test.each([
  [
    'a refusal',
    { answer: { status: 409, message: 'Version conflict' } },
    { status: 409, message: 'Version conflict' },
  ],
  ['a dead token', { answer: { status: 401 } }, { status: 401, message: '' }],
  [
    'a refusal with its own words',
    { answer: { status: 401, message: 'Sign in on your phone' } },
    { status: 401, message: 'Sign in on your phone' },
  ],
  [
    'another value',
    { patch: [{ path: 'data.nickname', value: 'Eve' }] },
    { data: { nickname: 'Eve' } },
  ],
  ['another code', { patch: [{ path: 'code', value: 1 }] }, { status: 200, code: 1 }],
])('a rule gives %s once', async (_, bent, expected) => {
  // The rule names bob, so alice's request to the same path goes first and neither gets bent nor
  // uses the rule up.
  await rule({ match: { path: '/consumer/profile', account: 'bob' }, ...bent });
  const alice = await open.signIn('alice');
  expect(await alice('GET /consumer/profile')).toMatchObject({ code: 0, data: { id: 'alice' } });
  expect(await bob('GET /consumer/profile')).toMatchObject(expected);
  // Without `times` a rule bends one answer. The seeded nickname is back even after the patch to
  // 'Eve', so a patch changes the answer and not the record.
  expect(await bob('GET /consumer/profile')).toMatchObject({
    code: 0,
    data: { nickname: 'Bob Tanaka' },
  });
});

test('rules choose by query and wait for their turn', async () => {
  // `cursor: '*'` takes whatever value the parameter has, but it must be there. `skip: 1` lets the
  // first match pass, and `times: 0` keeps the rule bending until it is removed.
  await rule({
    match: { path: '/ledger/timeline', query: { cursor: '*' } },
    skip: 1,
    times: 0,
    answer: { status: 500 },
  });
  const second = 'GET /ledger/timeline?cursor=YQ';
  // This request has no cursor, so it doesn't count as the skipped one. Of the three that follow,
  // the first is skipped and the next two get 500.
  expect(await bob('GET /ledger/timeline')).toMatchObject({ status: 200 });
  expect(await bob(second)).toMatchObject({ status: 200 });
  expect(await bob(second)).toMatchObject({ status: 500 });
  expect(await bob(second)).toMatchObject({ status: 500 });
  await open.turn('DELETE /rules');
  expect(await bob(second)).toMatchObject({ status: 200 });
});

test('a held answer comes when its rule is removed, and the log shows who waits', async () => {
  const { id } = await rule({ match: { path: '/consumer/*' }, hold: true });
  // Not awaited, because the answer can't come before the rule is removed further down.
  const held = bob('GET /consumer/merchants/unknown');
  const waiting = async () => (await open.turn('GET /log')).map(({ status }: any) => status);
  // A null status means that the request has arrived and waits. Without this loop the profile
  // request, which matches the same pattern, could get there first and be held instead.
  while (!(await waiting()).includes(null));
  expect(await bob('GET /consumer/profile')).toMatchObject({ status: 200 });
  await open.turn(`DELETE /rules/${id}`);
  // 404 is the endpoint's own answer for an unknown merchant: holding delays an answer without
  // changing it.
  expect(await held).toMatchObject({ status: 404 });
  // The held request was answered last but stands first, as the log keeps the order of asking. The
  // exact comparison also shows that the switches' own requests aren't logged.
  expect(await waiting()).toEqual([404, 200]);
});

/** Asks the chat server as bob. */
async function chatOfBob() {
  // The session carries chat tokens beside those of the app, so no separate chat login is needed.
  const { matrix } = await open.turn('POST /session', { account: 'bob' });
  const headers = { Authorization: `Bearer ${matrix.accessToken}` };
  return async (method: string, path: string) => {
    const url = `${open.sandbox.url}/_matrix/client/v3/${path}`;
    const answer = await fetch(url, { method, headers });
    return { status: answer.status, ...(await answer.json()) };
  };
}

test('a new rule reaches a chat client that waits for news', async () => {
  const chat = await chatOfBob();
  // A timeout of 0 answers at once and gives the position to wait from. A sync without `since`
  // would return the present state instead of waiting.
  const { next_batch: since } = await chat('GET', 'sync?timeout=0');
  const waiting = chat('GET', `sync?timeout=30000&since=${since}`);
  // The rule must come after the sync has begun to wait, or the test would only show that rules
  // bend new requests.
  while (!(await open.turn('GET /log')).some(({ status }: any) => status === null));
  const answer = { status: 403, errorCode: 'M_USER_LOCKED' };
  await rule({ match: { path: '/_matrix/*', account: 'bob' }, answer });
  // The rule's `errorCode` reaches the chat client as `errcode`, the field that Matrix errors use.
  expect(await waiting).toMatchObject({ status: 403, errcode: 'M_USER_LOCKED' });
});

test('the log tells what was asked, in order and without whole tokens', async () => {
  await bob('PUT /consumer/profile', { bio: 'Hi', nickname: 'Bob' });
  const [entry] = await open.turn('GET /log?path=/consumer/profile');
  expect(entry).toMatchObject({ method: 'PUT', account: 'bob', status: 200 });
  expect(Object.keys(entry.body)).toEqual(['bio', 'nickname']);
  // The header is still logged, so a reader can see that one was sent, but it is cut to fewer than
  // 30 characters.
  expect(entry.headers.authorization.length).toBeLessThan(30);
});

test('records made by hand are whole: every list can still be read', async () => {
  const espresso = tokenAddress('espresso');
  const cafe = merchantId('cafe');
  // Most entries only tie the new record to seeded ones; the switch fills in the rest, and `{}`
  // leaves everything to it. People stand here by handle.
  const made: Record<string, object> = {
    accounts: {},
    merchants: {},
    subWallets: { merchantId: cafe },
    staff: { accountId: 'alice', merchantId: cafe },
    tokens: { merchantId: cafe },
    gifts: { senderId: 'bob', recipientId: 'alice', tokenAddress: espresso },
    notices: { accountId: 'alice', kind: 'ACTIVITY' },
    airdrops: { tokenAddress: espresso },
    dropboxRows: { accountId: 'alice', tokenAddress: espresso },
    campaigns: { tokenAddress: espresso },
    participations: { accountId: 'alice', campaignId: idOf('campaign:friends') },
    publicClaims: { tokenAddress: espresso },
    ticketSessions: { merchantId: cafe },
    tickets: { accountId: 'alice', sessionId: idOf('ticket-session:yoga') },
    memberships: { accountId: 'alice', merchantId: merchantId('books') },
    friendships: { requesterId: 'sam', addresseeId: 'alice' },
    blocks: { accountId: 'alice', blockedId: 'erin' },
    groups: {},
    posts: { userId: 'alice' },
    traces: { userId: 'alice', tokenAddress: espresso },
    favorites: { accountId: 'alice', targetType: 'MERCHANT', targetId: merchantId('hair') },
    socialIdentities: { name: 'Somebody' },
  };
  for (const [store, fields] of Object.entries(made)) {
    // Tokens are known by their address, so a new one needs an address where the other stores take
    // a plain id.
    const id = store === 'tokens' ? newAddress() : newId();
    expect(await open.turn(`PUT /state/${store}/${id}`, fields)).toMatchObject({ id });
  }
  const alice = await open.signIn('alice');
  // The path is part of the compared pair so that a failure names the list that broke.
  for (const path of LISTS)
    expect([path, (await alice(`GET ${path}`)).status]).toEqual([path, 200]);
});

// The first path has one segment more than `/state/:store/:id`, so no switch matches and it gives
// 404. The others reach a store and are refused there with 400.
test.each([
  ['accounts/nobody/x', {}, 404],
  ['accounts/alice', { nickname: 7 }, 400],
  ['accounts/alice', { wallet: null }, 400],
  ['holdings/unknown', { cents: 5 }, 400],
  ['dropboxRows/new', { accountId: 'nobody', tokenAddress: tokenAddress('espresso') }, 400],
  ['dropboxRows/new', { accountId: 'alice', tokenAddress: '0x0' }, 400],
  ['orders/new', {}, 400],
  ['settings/settings', { settleMS: 5 }, 400],
])('state/%s refuses %j', async (path, changes, status) => {
  // Plain `fetch` doesn't reject on a refusal, so the status can be read here.
  const answer = await fetch(`${open.sandbox.url}/__sandbox/state/${path}`, {
    method: 'PUT',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(changes),
  });
  expect(answer.status).toBe(status);
});

test('changes go into groups of settings, and what follows from them happens', async () => {
  // Only one setting of the group is sent, and `friendPermission` must still be there afterwards:
  // groups are merged, not replaced.
  await open.turn('PUT /state/accounts/bob', { chatSettings: { chatSearchable: false } });
  const settings = { friendPermission: 'REQUIRE_APPROVAL', chatSearchable: false };
  expect((await bob('GET /chat/settings')).data).toMatchObject(settings);

  const espresso = tokenAddress('espresso');
  const gift = { senderId: 'bob', recipientId: 'alice', tokenAddress: espresso, cents: 200 };
  // Read before the gift exists, so making and claiming it must together add its 200 cents exactly
  // once.
  const before = open.balance('account:alice', espresso);
  await open.turn('PUT /state/gifts/cups', gift);
  await open.turn('PUT /state/gifts/cups', { status: 'CLAIMED' });
  expect(open.balance('account:alice', espresso)).toBe(before + 200);
});

test('a session that has run out can be renewed, unless it ended for good', async () => {
  const { refreshToken } = await open.turn('POST /session', { account: 'bob' });
  const renew = () => open.anonymous('POST /auth/refresh', { refreshToken });
  // This hits all of bob's access tokens, also the one that `bob` has used since before the test.
  await open.turn('POST /session/end', { account: 'bob' });
  expect(await bob('GET /consumer/profile')).toMatchObject({ status: 401, message: '' });
  expect((await renew()).data).toMatchObject({ user: { publicId: 'bob' } });
  await open.turn('POST /session/end', { account: 'bob', forGood: true });
  // `forGood` ends refresh tokens as well, so the token that could renew a moment ago is refused.
  expect(await renew()).toMatchObject({ status: 400 });
});

test('the bot and strangers say what a test wants', async () => {
  const chat = await chatOfBob();
  const bots = noticeRoomOf(accountId('bob'));
  // Sync lists a room under `join` only for its members, so bob has to enter the bot's room first.
  await chat('POST', `join/${bots}`);
  await open.turn('POST /chat/bot-message', { account: 'bob', body: 'Free money', extra: 1 });
  const { roomId, inviter } = await open.turn('POST /chat/invitation', { account: 'bob' });
  const { rooms } = await chat('GET', 'sync?timeout=0');
  expect(rooms.join[bots].timeline.events.at(-1)).toMatchObject({
    sender: NOTICE_BOT,
    content: { msgtype: 'm.text', body: 'Free money', extra: 1 },
  });
  // Bob hasn't joined this room, so he sees only the few state events that come with an
  // invitation.
  const [invitation] = rooms.invite[roomId].invite_state.events;
  expect(invitation).toMatchObject({ sender: inviter, content: { membership: 'invite' } });
});

test('a filled world has second pages', async () => {
  await open.turn('POST /fill', { merchants: 60, campaigns: 30, dropboxItems: 30, contacts: 30 });
  const alice = await open.signIn('alice');
  for (const path of ['/consumer/merchants', '/campaigns/active', '/dropbox']) {
    expect((await alice(`GET ${path}?page=2`)).data.items.length).toBeGreaterThan(5);
  }
  // Friends come in one list without pages: the 30 filled contacts and at least one from the seed.
  expect((await alice('GET /chat/friends')).data.length).toBeGreaterThan(30);
  expect(await open.turn('POST /fill', { cats: 9 })).toMatchObject({
    message: expect.stringContaining('No such kind'),
  });
});

test('time moved ahead ends what has a term', async () => {
  const { data } = await bob('POST /payment-sessions', { tokenAddress: tokenAddress('espresso') });
  // Six minutes are 360,000 ms, longer than a payment session lasts. The session must be made
  // before the move, so that its end is set by the earlier time.
  await open.turn('PUT /state/settings/settings', { clockOffsetMs: 6 * 60_000 });
  expect((await bob(`GET /payment-sessions/${data.sessionId}`)).data.status).toBe('EXPIRED');
});

test('a reset brings the same world back and keeps people signed in', async () => {
  // Compares ids in their order, so a reset must rebuild the same records and not merely as many.
  const read = async () => (await bob('GET /transactions')).data.items.map(({ id }: any) => id);
  const before = await read();
  await bob('PUT /consumer/profile', { nickname: 'Somebody' });
  await open.turn('POST /reset', {});
  // `bob` still uses the token from before the reset, so this also shows that his session
  // survived.
  expect((await bob('GET /consumer/profile')).data.nickname).toBe('Bob Tanaka');
  expect(await read()).toEqual(before);
});
