/*
 * Plays whole user stories against a running sandbox: signing in, making friends, claiming, buying
 * tickets, posting and closing an account. Requests go out as a signed-in person or anonymously,
 * while `turn` reads or changes the sandbox's own state, such as its mail. Payments and claims
 * stay pending until a test calls `settle`, so the order of claim, settle and check matters. The
 * sandbox is opened anew for each test, and the seeded people and merchants give the stories their
 * starting point.
 */
import { createHash } from 'node:crypto';

import { merchantId } from './seed/merchants';
import { accountId } from './seed/people';
import { tokenAddress } from './seed/tokens';
import { type OpenSandbox, openSandbox } from './testClient';
import { idOf, newId } from './world/ids';

/**
 * Replaced before each test, so the tests must read it while they run. A copy taken when the file
 * loads would be undefined.
 */
let open: OpenSandbox;
beforeEach(async () => {
  open = await openSandbox();
});
afterEach(() => open.sandbox.close());

test('a newcomer registers with a mailed code and signs in; a forgotten password is replaced', async () => {
  const { anonymous, turn } = open;
  // Written with capitals on purpose: the mail is looked up below in lower case, so the address
  // has to be matched without regard to case.
  const email = 'Nora.New@Example.test';
  const verificationCode = '123456';
  const signIn = (password: string) => anonymous('POST /auth/login/unified', { email, password });
  const register = (code: string) =>
    anonymous('POST /auth/register', { email, verificationCode: code, password: 'Secret123' });

  await anonymous('POST /auth/send-code', { email, type: 'REGISTER' });
  const [mail] = await turn('GET /mail?email=nora.new@example.test');
  expect(mail).toMatchObject({ code: verificationCode, purpose: 'REGISTER' });
  // A wrong code must not use up the right one, which registers the account in the next step.
  expect(await register('000000')).toMatchObject({ status: 400 });
  expect(await register(verificationCode)).toMatchObject({ status: 200, data: {} });
  // The same request again is answered with the taken address, not with a complaint about the
  // code.
  expect(await register(verificationCode)).toMatchObject({ errorCode: 'EMAIL_ALREADY_REGISTERED' });
  const { data } = await signIn('Secret123');
  // The public id comes from the part before the @, in lower case and with the dot turned into an
  // underscore. The one empty object in `contexts` demands exactly one entry, whatever it
  // contains.
  expect(data).toMatchObject({ user: { publicId: 'nora_new', hasPassword: true }, contexts: [{}] });

  await anonymous('POST /auth/reset-code/unified', { email });
  // Checking the code must leave it valid, because the reset that follows sends it again.
  await anonymous('POST /auth/verify-reset-code', { email, verificationCode });
  const reset = { email, verificationCode, newPassword: 'Another123' };
  await anonymous('POST /auth/reset-password/unified', reset);
  // The first reset has used the code up, so an identical second one fails.
  expect(await anonymous('POST /auth/reset-password/unified', reset)).toMatchObject({
    status: 400,
  });
  expect(await signIn('Secret123')).toMatchObject({ message: 'Invalid email or password' });
  // This sign-in shows that the new password works, and it supplies the token for the refresh
  // below.
  const { refreshToken } = (await signIn('Another123')).data;
  expect((await anonymous('POST /auth/refresh', { refreshToken })).data).toMatchObject({
    accessToken: expect.any(String),
    user: { id: data.user.id },
  });
});

test('a saved account that is gone is told apart from one that is somebody else’s', async () => {
  // The email and password are right in all three calls, so the answers differ by the wanted
  // account alone.
  const signIn = (wanted: string) =>
    open.anonymous('POST /auth/login/unified', {
      email: 'bob@example.test',
      password: 'Passw0rd',
      accountId: wanted,
    });
  expect((await signIn(accountId('bob'))).data.selectedAccountMissing).toBeUndefined();
  // An id that belongs to nobody still lets Bob in, with a flag that his saved account is missing.
  expect((await signIn(newId())).data).toMatchObject({ selectedAccountMissing: true });
  // Alice's account exists but is not Bob's, so the sign-in is refused and no other account is
  // chosen for him.
  expect(await signIn(accountId('alice'))).toMatchObject({ status: 400 });
});

// The token text selects the kind of person. A linked one gets 409 until Bob's own credentials
// come along, and a new one gets 409 until an account is asked for. The account made that way has
// no password.
test.each([
  ['known', {}, { data: { user: { publicId: 'alice' } } }],
  ['linked', {}, { status: 409, errorCode: 'SOCIAL_LINK_REQUIRED' }],
  [
    'linked',
    { link: { email: 'BOB@example.test', password: 'Passw0rd' } },
    { data: { user: { publicId: 'bob' } } },
  ],
  ['new', {}, { status: 409, errorCode: 'SOCIAL_CHOOSE_ACCOUNT' }],
  ['new', { createAccount: true }, { data: { user: { publicId: 'nora', hasPassword: false } } }],
])('a provider’s person "%s" signs in with %j', async (identityToken, more, expected) => {
  // The challenge is the SHA-256 hash of the verifier in base64url, as in PKCE. The start request
  // shows only the hash; the verifier itself follows in the later steps.
  const verifier = 'v'.repeat(43);
  const challenge = createHash('sha256').update(verifier).digest('base64url');
  const google = '/auth/social/google/native';
  const start = { challenge, acceptedTerms: true, platform: 'android' };
  const { state } = (await open.anonymous(`POST ${google}/start`, start)).data;
  const proof = { state, verifier, identityToken };
  const { ticket } = (await open.anonymous(`POST ${google}/complete`, proof)).data;
  const exchange = { ticket, createAccount: false, ...more };
  // A ticket with the wrong verifier is refused. The refusal must not spend the ticket, since the
  // same one is exchanged straight afterwards.
  const stolen = { ...exchange, verifier: 'x'.repeat(43) };
  expect(await open.anonymous('POST /auth/social/exchange', stolen)).toMatchObject({ status: 400 });
  expect(
    await open.anonymous('POST /auth/social/exchange', { ...exchange, verifier }),
  ).toMatchObject(expected);
});

test('the login address changes after both mailboxes have answered', async () => {
  const person = await open.signIn('bob');
  const step = (name: string, body: object = {}) => person(`POST /auth/change-email/${name}`, body);
  // Asks for the code to the old mailbox, which each request for a new address has to quote.
  await step('old-code');
  // The refusal of a taken address leaves the old code usable: the next request sends it again.
  const taken = await step('new-code', { oldCode: '123456', newEmail: 'alice@example.test' });
  expect(taken).toMatchObject({ status: 409, errorCode: 'EMAIL_ALREADY_REGISTERED' });
  const first = await step('new-code', { oldCode: '123456', newEmail: 'bobby@example.test' });
  // Passes on what the first request returned and receives new data, which replaces it.
  const second = await step('resend-new-code', first.data);
  // After the resend, the first data no longer confirms anything, even with the right code. The
  // change goes through with the second.
  expect(await step('confirm', { ...first.data, newCode: '123456' })).toMatchObject({
    message: 'invalid change email token',
  });
  expect((await step('confirm', { ...second.data, newCode: '123456' })).data).toEqual({
    email: 'bobby@example.test',
  });
});

test('a merchant’s web sign-in is scanned, approved for one wallet, and then over', async () => {
  // Opens a web sign-in from the sandbox's side and returns the text of its QR code, which is JSON
  // with the session's id and secret.
  const { qrText } = await open.turn('PUT /state/webLogins/office', {});
  const { sessionId, scanSecret } = JSON.parse(qrText);
  const path = `/auth/web-login/sessions/${sessionId}`;
  const mia = await open.signIn('mia');
  // A wrong secret is refused without harming the session, which the next scan opens.
  expect(await mia(`POST ${path}/scan`, { scanSecret: 'guess' })).toMatchObject({ status: 403 });
  const { contexts } = (await mia(`POST ${path}/scan`, { scanSecret })).data;
  // An array in toMatchObject must have the same length, so Mia is offered these two merchants and
  // no third.
  expect(contexts).toMatchObject([{ label: 'Corner Cafe' }, { label: 'City Books' }]);
  const other = await open.signIn('sam');
  // The secret is right this time, but Mia has already scanned the session, so a second person
  // gets a conflict.
  expect(await other(`POST ${path}/scan`, { scanSecret })).toMatchObject({ status: 409 });
  const approval = { scanSecret, contextId: contexts[0].contextId };
  expect(await mia(`POST ${path}/approve`, approval)).toMatchObject({ status: 200 });
  // One approval ends the session, and the same request again finds it gone.
  expect(await mia(`POST ${path}/approve`, approval)).toMatchObject({ status: 410 });
});

test('a friend request is seen, accepted and gives both the same room', async () => {
  const [mia, bob] = [await open.signIn('mia'), await open.signIn('bob')];
  const asked = await mia('POST /chat/friends/requests', { addresseeId: 'bob', source: 'SEARCH' });
  expect(asked.data).toMatchObject({ status: 'PENDING' });
  // One friendship, seen from two sides: Mia's answer says PENDING, while Bob sees the same
  // request as incoming.
  expect((await bob('GET /chat/users/mia')).data.friendshipStatus).toBe('PENDING_INCOMING');
  const accept = `POST /chat/friends/requests/${asked.data.friendshipId}/accept`;
  // Mia made the request, so she cannot accept it herself. The same path works for Bob in the next
  // step.
  expect(await mia(accept)).toMatchObject({ status: 409 });
  const { roomId } = (await bob(accept)).data;
  for (const person of [mia, bob]) {
    const friends = (await person('GET /chat/friends')).data;
    expect(friends).toContainEqual(expect.objectContaining({ roomId }));
  }
  // A request that is taken away leaves nothing: the next one has to be accepted again.
  const withdrawn = await mia('POST /chat/friends/requests', { addresseeId: 'dave', source: 'QR' });
  await mia(`DELETE /chat/friends/${withdrawn.data.friendshipId}`);
  const again = await mia('POST /chat/friends/requests', { addresseeId: 'dave', source: 'QR' });
  expect(again.data).toMatchObject({ status: 'PENDING' });
  // Erin takes no requests, which is answered with a code of its own.
  const erin = await mia('POST /chat/friends/requests', { addresseeId: 'erin', source: 'QR' });
  expect(erin).toMatchObject({ status: 403, errorCode: 'FRIEND_REQUESTS_CLOSED' });
});

test('a group is made once for one request, and its members follow what is done', async () => {
  const [alice, bob] = [await open.signIn('alice'), await open.signIn('bob')];
  // The request id makes the creation repeatable: the same wish sent twice gives the same group,
  // not a second one.
  const wish = { name: 'Tea', userIds: [accountId('bob')], requestId: newId() };
  const { id } = (await alice('POST /chat/groups', wish)).data;
  expect((await alice('POST /chat/groups', wish)).data.id).toBe(id);
  const path = `/chat/groups/${id}`;
  await bob(`POST ${path}/respond`, { accept: true, requestId: newId() });
  // Gives each action a new request id, so that none is taken for a repeat of the one before.
  const act = (person: typeof bob, action: object) =>
    person(`POST ${path}/actions`, { requestId: newId(), ...action });
  // Bob has joined but is a plain member, so he may not dissolve the group.
  expect(await act(bob, { action: 'DISSOLVE' })).toMatchObject({ status: 403 });
  await act(alice, { action: 'TRANSFER_OWNER', targetKey: `user:${accountId('bob')}` });
  // The group still has two members, and Bob is now its owner.
  expect((await bob(`GET ${path}`)).data).toMatchObject({ role: 'OWNER', memberCount: 2 });
  // Alice leaves after the handover, when she no longer owns the group. From then on it is not
  // found for her.
  await act(alice, { action: 'LEAVE' });
  expect(await alice(`GET ${path}`)).toMatchObject({ status: 404 });
});

test('an airdrop is claimed once, and counts where it came from', async () => {
  const alice = await open.signIn('alice');
  // The claim goes through the item in the inbox, the detail through the merchant's airdrop. The
  // two have separate ids, and the checks below show that a claim on one is visible in the other.
  const item = idOf('dropbox:slice');
  const detail = `GET /consumer/merchants/${merchantId('cafe')}/airdrops/${idOf('airdrop:slice')}`;
  expect(await alice(`POST /dropbox/${item}/claim`)).toMatchObject({ status: 200, code: 0 });
  // The claim is accepted at once but not yet paid out, so the airdrop still reads CLAIMABLE, with
  // a claim pending.
  expect((await alice(detail)).data).toMatchObject({ myStatus: 'CLAIMABLE', claimPending: true });
  // A failed transfer must not use up the claim: the second attempt goes through and settles.
  await open.settle('FAILED');
  expect((await alice(detail)).data).toMatchObject({ inboxClaimStatus: 'FAILED' });
  await alice(`POST /dropbox/${item}/claim`);
  await open.settle();
  expect((await alice(detail)).data).toMatchObject({ myStatus: 'CLAIMED', claimedCount: 38 });
  expect(await alice(`POST /dropbox/${item}/claim`)).toMatchObject({ status: 409 });
});

test('a newcomer can claim an airdrop that ran before they came', async () => {
  // Adds an account that enters after the airdrop has been sent out.
  await open.turn('PUT /state/accounts/nora', {});
  const nora = await open.signIn('nora');
  const list = `GET /consumer/merchants/${merchantId('cafe')}/airdrops`;
  const [airdrop] = (await nora(list)).data.items;
  // The inbox item must already be there for the newcomer, because the claim below needs its id.
  expect(airdrop).toMatchObject({ myStatus: 'CLAIMABLE', inboxItemId: expect.any(String) });
  await nora(`POST /dropbox/${airdrop.inboxItemId}/claim`);
  await open.settle();
  expect((await nora(list)).data.items[0]).toMatchObject({ myStatus: 'CLAIMED' });
});

test('a public claim is reserved, then paid out', async () => {
  const bob = await open.signIn('bob');
  const path = `/public-claims/${idOf('public-claim:open')}`;
  // Called twice in this test with the same body: the first call reserves a share, the second
  // starts the transfer.
  const claim = () => bob(`POST ${path}/claim`, {});
  expect((await claim()).data).toMatchObject({ phase: 'RESERVED', terminal: false });
  // The remaining number already counts the reservation, before anything is paid, and can be read
  // without signing in.
  expect((await open.anonymous(`GET ${path}`)).data.remaining).toBe(119);
  expect((await claim()).data).toMatchObject({ phase: 'TRANSFERRING' });
  await open.settle();
  expect((await bob(`GET ${path}/mine`)).data).toMatchObject({
    phase: 'CONFIRMED',
    terminal: true,
  });
  // This campaign asks for a membership, so Bob is refused with a code that names the reason.
  const members = await bob(`POST /public-claims/${idOf('public-claim:members')}/claim`, {});
  expect(members).toMatchObject({ status: 403, errorCode: 'MEMBERSHIP_CAMPAIGN_REQUIRED' });
});

test('a paid ticket is held, paid and issued; a cancelled event pays it back', async () => {
  const bob = await open.signIn('bob');
  const session = idOf('ticket-session:premiere');
  const lumen = tokenAddress('cinemaGift');
  // Remembered before the first hold, so that the payment and the refund can be checked against it
  // to the unit.
  const before = open.balance('account:bob', lumen);
  const { tiers } = (await bob(`GET /event-tickets/session/${session}`)).data;
  const order = { tierId: tiers[0].id, requestKey: newId() };
  const hold = (body: object) => bob(`POST /event-tickets/session/${session}/paid-order`, body);
  await hold(order);
  // The same request key with another tier is a conflict: a key stands for one order and cannot be
  // reused for a different one.
  expect(await hold({ ...order, tierId: tiers[1].id })).toMatchObject({
    errorCode: 'TICKET_REQUEST_CONFLICT',
  });
  // A new key makes it a new order, but the ticket that Bob already holds fills his limit.
  expect(await hold({ ...order, requestKey: newId() })).toMatchObject({
    errorCode: 'TICKET_PERSON_LIMIT',
  });
  // Fetches the list afresh on each call. The newest order comes first, which is why index 0 below
  // means the one made last.
  const mine = async () => (await bob('GET /event-tickets/mine')).data;
  const givenUp = (await mine()).paidOrders[0];
  // Releasing the hold ends the right to pay for it, and it also frees Bob's limit for the next
  // order.
  await bob(`POST /event-tickets/order/${givenUp.id}/release`);
  const late = await bob(`POST /orders/${givenUp.tavrinOrderId}/consumer-pay`);
  expect(late).toMatchObject({ status: 409, message: 'This reservation has ended' });
  await hold({ ...order, requestKey: newId() });
  const { tavrinOrderId } = (await mine()).paidOrders[0];
  await bob(`POST /orders/${tavrinOrderId}/consumer-pay`);
  // Paying does not issue the ticket yet. Until the transfer settles the order is in process and
  // cannot be paid again.
  expect((await mine()).paidOrders[0]).toMatchObject({ status: 'PROCESSING', payable: false });
  await open.settle();
  expect(await mine()).toMatchObject({
    items: [{ state: 'AVAILABLE', code: expect.any(String) }],
    paidOrders: [{ status: 'ISSUED' }, { status: 'RELEASED' }],
  });
  // The paid order cost 1200 units and the released one nothing.
  expect(open.balance('account:bob', lumen)).toBe(before - 1200);

  // Cancels the event from the sandbox's side. The refund needs another settle before it shows in
  // the ticket and the balance.
  await open.turn(`PUT /state/ticketSessions/${session}`, {
    cancelledAt: new Date().toISOString(),
  });
  await open.settle();
  expect((await mine()).items[0]).toMatchObject({ state: 'CANCELLED', refundStatus: 'REFUNDED' });
  expect(open.balance('account:bob', lumen)).toBe(before);
});

test('a post is edited by version, and people are told of likes and comments', async () => {
  const [alice, bob] = [await open.signIn('alice'), await open.signIn('bob')];
  const content = { text: 'First', images: [], visibility: 'FRIENDS' };
  const { id, version } = (await alice('POST /ledger/posts', content)).data;
  const path = `/ledger/posts/${id}`;
  // The edit spells out the empty parts as null and is sent three times below, with differing
  // versions and senders.
  const edit = {
    ...content,
    text: 'Second',
    videoId: null,
    videoUrl: null,
    link: null,
    entity: null,
  };
  const edited = await alice(`PATCH ${path}`, { ...edit, expectedVersion: version });
  expect(edited.data).toMatchObject({ text: 'Second', version: 2 });
  // The post is at version 2 by now, so an edit based on the first version is refused and cannot
  // overwrite the newer text.
  expect(await alice(`PATCH ${path}`, { ...edit, expectedVersion: version })).toMatchObject({
    status: 409,
  });
  // The version is current here, so the refusal is about the person: Bob did not write the post.
  expect(await bob(`PATCH ${path}`, { ...edit, expectedVersion: 2 })).toMatchObject({
    status: 403,
  });

  // Liking twice counts once, as the count of 1 below shows.
  await bob(`PUT ${path}/like`);
  await bob(`PUT ${path}/like`);
  const comment = await bob(`POST ${path}/comments`, { text: 'Nice' });
  expect(comment.data).toMatchObject({ text: 'Nice', isMine: true });
  // The same comment is Bob's when he reads it and not Alice's when she does: these flags depend
  // on who asks.
  expect((await alice(`GET ${path}/interactions`)).data).toMatchObject({
    likedByMe: false,
    likesCount: 1,
    comments: { items: [{ text: 'Nice', isMine: false }] },
  });
  // The newest notice comes first, so the comment precedes the like although it was made after it.
  const [told, liked] = (await alice('GET /wallet-notices/consumer')).data.items;
  expect([told.kind, liked.kind]).toEqual(['COMMENT', 'LIKE']);
  expect(told).toMatchObject({ targetKind: 'POST', targetId: id, readAt: null });

  await alice(`DELETE ${path}`, { expectedVersion: 2 });
  // Bob could like and comment a moment ago; once Alice has deleted the post it is not found for
  // him.
  expect(await bob(`GET ${path}`)).toMatchObject({ status: 404 });
});

test('an account closes only when it is empty and free', async () => {
  // The sign-in takes no password from here, so the one given reaches nothing but the closure
  // request. That way 'wrong' tests the closure's own check.
  const close = async (handle: string, password = 'Passw0rd') =>
    (await open.signIn(handle))('POST /consumer/account/close', { password });
  expect(await close('alice', 'wrong')).toMatchObject({
    errorCode: 'ACCOUNT_CLOSURE_INVALID_PASSWORD',
  });
  // Each refusal names its reason: Mia has merchants and Carol still has a balance. Dave has
  // neither and may go.
  expect(await close('mia')).toMatchObject({ errorCode: 'ACCOUNT_CLOSURE_BLOCKED_MERCHANT' });
  expect(await close('carol')).toMatchObject({ errorCode: 'ACCOUNT_CLOSURE_BLOCKED_BALANCE' });
  expect(await close('dave')).toMatchObject({ status: 200 });
  // The credentials of a closed account no longer sign in.
  const credentials = { email: 'dave@example.test', password: 'Passw0rd' };
  expect(await open.anonymous('POST /auth/login/unified', credentials)).toMatchObject({
    status: 400,
  });
});

test('an uploaded picture is served again', async () => {
  const form = new FormData();
  // The line breaks inside the data look like the blank line that ends a part's headers in a
  // multipart body, and 255 and 0 would not survive being read as text. The seven bytes must come
  // back unchanged.
  const bytes = Buffer.from([1, 13, 10, 13, 10, 255, 0]);
  form.append('mode', 'post');
  form.append('image', new Blob([bytes], { type: 'image/png' }) as never, 'a.png');
  // Takes a bare access token, because the upload is sent with fetch and not through a signed-in
  // person's helper.
  const { accessToken } = await open.turn('POST /session', { account: 'bob' });
  const { url } = open.sandbox;
  // No content type is set by hand: fetch derives it from the form, together with the boundary
  // that separates the parts.
  const uploaded = await fetch(`${url}/api/v1/upload/image`, {
    method: 'POST',
    headers: { Authorization: `Bearer ${accessToken}` },
    body: form,
  });
  const { data } = await uploaded.json();
  // The log keeps a file as its name, type and size, and the upload must be the last entry when it
  // is read.
  expect(open.sandbox.log().at(-1)!.body).toEqual({
    mode: 'post',
    image: { name: 'a.png', type: 'image/png', size: 7 },
  });
  // Uses just the path of the returned address and asks the sandbox itself for it, so the host in
  // that address does not matter here.
  const picture = await fetch(`${url}${new URL(data.url).pathname}`);
  expect(picture.headers.get('content-type')).toBe('image/png');
  expect(Buffer.from(await picture.arrayBuffer())).toEqual(bytes);
});
