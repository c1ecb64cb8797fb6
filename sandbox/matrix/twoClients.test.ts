/*
 * Plays Alice and Ben as matrix-js-sdk clients against a chat server that each test opens anew and
 * closes afterwards, both held in the shared variable chat. Changes are made in two ways: through
 * a client, as an app would, or directly on chat.homeserver, as if they came from elsewhere. A
 * client hears of the latter through its sync, some time later, so tests poll with until before
 * they compare. Signing in a second time stands for a restart: what the new client knows has to
 * come from the server.
 */
import {
  EventStatus,
  EventType,
  HttpApiEvent,
  type MatrixClient,
  type MatrixEvent,
  Method,
  type Room,
  RoomEvent,
  SyncState,
  ClientEvent,
} from 'matrix-js-sdk';

import { quietLibrary, until } from './chatClients';
import { openChat } from './openChat';

const ALICE = '@u_alice:tavrin.test';
const BEN = '@u_ben:tavrin.test';
const DIRECT = '!direct:tavrin.test';

let chat: Awaited<ReturnType<typeof openChat>>;

beforeAll(quietLibrary);
beforeEach(async () => {
  chat = await openChat();
  chat.homeserver.setProfile(ALICE, { displayName: 'Alice' });
  chat.homeserver.setProfile(BEN, { displayName: 'Ben' });
});
afterEach(() => chat.close());

/**
 * Has to run before roomOf is used, and comes before signIn in these tests, so that Ben's first
 * sync already contains the joined room. The invitation precedes the join, as Ben is not the
 * room's creator.
 */
function makeFriends() {
  const { homeserver } = chat;
  homeserver.createRoom({ id: DIRECT, creator: ALICE, isDirect: true });
  homeserver.invite(DIRECT, BEN, ALICE);
  homeserver.join(DIRECT, BEN);
}

/**
 * Posts on the server without a client, so no local echo arises and nobody has to be signed in.
 * The result is the event id, which the test that takes a message back relies on.
 */
const say = (sender: string, body: string) =>
  chat.homeserver.postMessage({
    roomId: DIRECT,
    sender,
    content: { msgtype: 'm.text', body },
  });

/**
 * The timeline also holds state events such as joins, so without the filter index 0 would not be
 * the first message. A message that was taken back keeps its type and stays in the list.
 */
const messagesOf = (room: Room): MatrixEvent[] =>
  room
    .getLiveTimeline()
    .getEvents()
    .filter((event) => event.getType() === EventType.RoomMessage);
const textsOf = (room: Room) => messagesOf(room).map((event) => event.getContent().body);
const roomOf = (client: MatrixClient) => client.getRoom(DIRECT)!;

test('an invitation arrives, is followed, and both sides hear each other', async () => {
  const [alice, ben] = [await chat.signIn(ALICE), await chat.signIn(BEN)];
  chat.homeserver.createRoom({ id: DIRECT, creator: ALICE, isDirect: true });
  chat.homeserver.invite(DIRECT, BEN, ALICE);

  const room = await until(() => ben.getRoom(DIRECT));
  expect(room.getMyMembership()).toBe('invite');
  expect(room.getDMInviter()).toBe(ALICE);
  // The room is created without a name here; the expected one is the inviter's display name, set
  // in beforeEach.
  expect(room.name).toBe('Alice');

  await ben.joinRoom(DIRECT);
  await until(() => room.getMyMembership() === 'join');
  // Joining replaces the invitation as Ben's membership event. The note that this is a direct chat
  // stood in the invitation, so it must survive as the previous content of the join.
  const joining = room.getMember(BEN)!.events.member!;
  expect(joining.getPrevContent()).toMatchObject({ membership: 'invite', is_direct: true });

  await alice.sendTextMessage(DIRECT, 'Hello Ben');
  await until(() => textsOf(room).includes('Hello Ben'));
  await ben.sendTextMessage(DIRECT, 'Hello Alice');
  await until(() => textsOf(roomOf(alice)).length === 2);
  expect(textsOf(roomOf(alice))).toEqual(['Hello Ben', 'Hello Alice']);
});

test('a message shows once to its sender, however often it is sent', async () => {
  makeFriends();
  const [alice, ben] = [await chat.signIn(ALICE), await chat.signIn(BEN)];
  const statuses: (EventStatus | null)[] = [];
  // The status becomes null when the event that comes back by sync has taken the place of the
  // local echo. Waiting for that null below matters: checked earlier, the single text could still
  // be the echo alone, and a duplicate would go unnoticed.
  roomOf(alice).on(RoomEvent.LocalEchoUpdated, (event) => statuses.push(event.status));

  const content = { msgtype: 'm.text', body: 'Only once' } as const;
  const first = await alice.sendEvent(DIRECT, EventType.RoomMessage, content as never, 'same');
  await until(() => textsOf(roomOf(ben)).length > 0 && statuses.includes(null));
  expect(textsOf(roomOf(alice))).toEqual(['Only once']);

  // The new client repeats the transaction id 'same'. The server remembers sent events by token,
  // room and transaction, so it answers with the first event id and Ben's timeline does not grow.
  const restarted = await chat.signIn(ALICE);
  const again = await restarted.sendEvent(DIRECT, EventType.RoomMessage, content as never, 'same');
  expect(again).toEqual(first);
  expect(textsOf(roomOf(restarted))).toEqual(['Only once']);
  expect(textsOf(roomOf(ben))).toEqual(['Only once']);
});

test('paging leads back to the first of 300 messages and ends there', async () => {
  makeFriends();
  // All 300 are posted before Ben signs in, so his first sync has to cut them: he gets the latest
  // 30, and 270 are left for paging.
  for (let n = 1; n <= 300; n += 1) say(ALICE, `Message ${n}`);
  const room = roomOf(await chat.signIn(BEN));
  expect(textsOf(room)).toHaveLength(30);

  let pages = 0;
  // The call resolves to false once nothing older is left, which ends the loop. At 60 a page, 270
  // messages fill four and a half pages, hence fewer than six. If the server gave only 30 at a
  // time, nine would be needed and the check below would fail.
  while (
    await room.client.paginateEventTimeline(room.getLiveTimeline(), { backwards: true, limit: 60 })
  ) {
    pages += 1;
  }
  expect(pages).toBeLessThan(6);
  // Older pages are put in front of the timeline, so the whole list must read from 1 to 300,
  // without gaps, repeats or swapped pages.
  expect(textsOf(room)).toEqual(Array.from({ length: 300 }, (_, at) => `Message ${at + 1}`));
});

test('of many missed messages only the latest come, with a place to page back from', async () => {
  makeFriends();
  // This client is not started with signIn, because the test makes the sync requests itself and
  // looks at the raw answers.
  const ben = chat.makeClient(BEN);
  const ask = (path: string, query: Record<string, string>) =>
    ben.http.authedRequest<any>(Method.Get, path, query);
  const { next_batch: since } = await ask('/sync', {});
  // The new name comes before the 15 messages, so it falls outside the ten latest events (Message
  // 6 to Message 15). It must therefore be told in the state part, or the client would go on
  // showing the old name.
  chat.homeserver.setProfile(ALICE, { displayName: 'Alicia' });
  for (let n = 1; n <= 15; n += 1) say(ALICE, `Message ${n}`);
  const { timeline, state } = (await ask('/sync', { since })).rooms.join[DIRECT];
  const bodies = (events: { content: { body?: string } }[]) =>
    events.map(({ content }) => content.body);
  expect([timeline.limited, bodies(timeline.events).length]).toEqual([true, 10]);
  expect(state.events).toMatchObject([{ content: { displayname: 'Alicia' } }]);
  // prev_batch marks the place just before Message 6. Five events backwards from there are Message
  // 5 down to Message 1, newest first, which is why the chunk is reversed before the two lists are
  // joined.
  const page = { dir: 'b', limit: '5', from: timeline.prev_batch };
  const { chunk } = await ask(`/rooms/${DIRECT}/messages`, page);
  expect([...bodies(chunk).reverse(), ...bodies(timeline.events)]).toEqual(
    Array.from({ length: 15 }, (_, at) => `Message ${at + 1}`),
  );
});

test('a message that was taken back says nothing, neither now nor later', async () => {
  makeFriends();
  const ben = await chat.signIn(BEN);
  const eventId = say(ALICE, 'Oops');
  await until(() => textsOf(roomOf(ben)).includes('Oops'));
  chat.homeserver.takeBack({ roomId: DIRECT, eventId, by: ALICE });
  await until(() => messagesOf(roomOf(ben))[0]!.isRedacted());
  // Ben never read the message, so it counted as one; taking it back has to lower the count too.
  expect(chat.homeserver.unreadCount(BEN, DIRECT)).toBe(0);
  // A new client gets the event from its first sync, where the text must be gone already.
  const [message] = messagesOf(roomOf(await chat.signIn(BEN)));
  expect([message!.isRedacted(), message!.getContent()]).toEqual([true, {}]);
});

test('ten rooms are joined at once, the next ones after a while', async () => {
  const ben = chat.makeClient(BEN);
  const join = async (at: number) => {
    const id = `!room${at}:tavrin.test`;
    chat.homeserver.createRoom({ id, creator: ALICE });
    chat.homeserver.invite(id, BEN, ALICE);
    return ben.joinRoom(id);
  };
  // The joins run one after the other, numbered 0 to 9, so join(10) is the eleventh. Its room and
  // invitation are made in the same way, which leaves the pace as the reason for the refusal.
  for (let at = 0; at < 10; at += 1) await join(at);
  const data = { retry_after_ms: expect.any(Number) };
  await expect(join(10)).rejects.toMatchObject({ errcode: 'M_LIMIT_EXCEEDED', data });
});

test('messages count as unread until their reader has seen them', async () => {
  makeFriends();
  say(ALICE, 'One');
  const [alice, ben] = [await chat.signIn(ALICE), await chat.signIn(BEN)];
  const room = roomOf(ben);
  expect(room.getUnreadNotificationCount()).toBe(1);
  say(ALICE, 'Two');
  await until(() => room.getUnreadNotificationCount() === 2);

  // Reading the first of two messages leaves one unread. The receipt must reach the server's count
  // and also Alice's client.
  await ben.sendReadReceipt(messagesOf(room)[0]!);
  await until(() => chat.homeserver.unreadCount(BEN, DIRECT) === 1);
  await until(() => roomOf(alice).getReceiptsForEvent(messagesOf(roomOf(alice))[0]!).length > 0);

  // Sets the fully read marker and the read receipt together, both on the second message.
  await ben.setRoomReadMarkers(DIRECT, messagesOf(room)[1]!.getId()!, messagesOf(room)[1]!);
  await until(() => room.getUnreadNotificationCount() === 0);
  // A late receipt for the older message must not move the reading position back, or 'Two' would
  // count as unread again.
  await ben.sendReadReceipt(messagesOf(room)[0]!);
  expect(chat.homeserver.unreadCount(BEN, DIRECT)).toBe(0);

  const restarted = roomOf(await chat.signIn(BEN));
  expect(restarted.getUnreadNotificationCount()).toBe(0);
  expect(restarted.hasUserReadEvent(BEN, messagesOf(restarted)[1]!.getId()!)).toBe(true);
  expect(restarted.getAccountData('m.fully_read')!.getContent().event_id).toBe(
    messagesOf(restarted)[1]!.getId(),
  );
});

test('a search finds texts in the rooms that the searcher is in, newest first', async () => {
  makeFriends();
  // Ben is never asked into this room, so its matching text must stay out of the results and out
  // of the count.
  chat.homeserver.createRoom({ id: '!other:tavrin.test', creator: ALICE });
  chat.homeserver.postMessage({
    roomId: '!other:tavrin.test',
    sender: ALICE,
    content: { msgtype: 'm.text', body: 'secret coffee' },
  });
  for (const text of ['Coffee?', 'Tea!', 'No, a COFFEE']) say(ALICE, text);
  const ben = chat.makeClient(BEN);
  const search = (filter: object, next_batch?: string) =>
    ben.search({
      next_batch,
      body: {
        search_categories: {
          room_events: { search_term: 'coffee', keys: ['content.body' as never], filter },
        },
      },
    });

  // Two of the three texts match, whatever their case. With a limit of 1 they take two pages: the
  // first hands on next_batch, and the second has none because no match is left.
  const first = (await search({ limit: 1 })).search_categories.room_events;
  const second = (await search({ limit: 1 }, first.next_batch)).search_categories.room_events;
  expect([first, second].map(({ results }) => results![0]!.result)).toMatchObject([
    { content: { body: 'No, a COFFEE' }, room_id: DIRECT },
    { content: { body: 'Coffee?' }, room_id: DIRECT },
  ]);
  expect(first.count).toBe(2);
  expect(second.next_batch).toBeUndefined();
});

test('an uploaded picture comes back to those who are signed in', async () => {
  const alice = chat.makeClient(ALICE);
  const picture = new Blob([new Uint8Array([137, 80, 78, 71])], { type: 'image/png' });
  const { content_uri: uri } = await alice.uploadContent(picture, { name: 'Grüße 1.png' });
  // The last argument asks for the address that needs a token, so the plain fetch at the end gets
  // 401. Although a scaled size is requested, the same four bytes are expected back.
  const url = alice.mxcUrlToHttp(uri, 640, 480, 'scale', false, true, true)!;

  const accessToken = alice.getAccessToken();
  const answer = await fetch(url, { headers: { Authorization: `Bearer ${accessToken}` } });
  expect(answer.headers.get('content-type')).toBe('image/png');
  expect(new Uint8Array(await answer.arrayBuffer())).toEqual(new Uint8Array([137, 80, 78, 71]));
  expect((await fetch(url)).status).toBe(401);
});

test('a muted room counts nothing until it is loud again', async () => {
  makeFriends();
  const ben = await chat.signIn(BEN);
  say(ALICE, 'Psst');
  await until(() => roomOf(ben).getUnreadNotificationCount() === 1);
  // Muting hides the count but does not mark anything as read: it goes from 1 to 0, and back to 1
  // once the room is loud again.
  chat.homeserver.setMuted({ userId: BEN, roomId: DIRECT, muted: true });
  await until(() => roomOf(ben).getUnreadNotificationCount() === 0);
  // The client learns of the muting as a push rule for this room. Its empty list of actions means
  // that nothing is notified.
  const [rule] = ben.pushRules!.global.underride!.filter(({ rule_id }) =>
    rule_id.startsWith('tavrin_group_'),
  );
  expect(rule).toMatchObject({ rule_id: `tavrin_group_${DIRECT}`, enabled: true, actions: [] });
  chat.homeserver.setMuted({ userId: BEN, roomId: DIRECT, muted: false });
  await until(() => roomOf(ben).getUnreadNotificationCount() === 1);
});

test('account data comes back with the next sync and after a restart', async () => {
  const alice = await chat.signIn(ALICE);
  await alice.setAccountData(EventType.Direct, { [BEN]: [DIRECT] });
  const restarted = await chat.signIn(ALICE);
  expect(restarted.getAccountData(EventType.Direct)!.getContent()).toEqual({ [BEN]: [DIRECT] });
});

test('a dead token signs the client out, a locked account stops hearing', async () => {
  const stranger = chat.makeClient(ALICE, { accessToken: 'dead', deviceId: 'X' });
  // The listener is attached before the request that fails, so the event cannot slip by.
  const signedOut = new Promise((resolve) => stranger.on(HttpApiEvent.SessionLoggedOut, resolve));
  await expect(stranger.getPushRules()).rejects.toMatchObject({ errcode: 'M_UNKNOWN_TOKEN' });
  await signedOut;

  const ben = await chat.signIn(BEN);
  // Depending on how many syncs have failed, the client reports Reconnecting or Error; either
  // carries the server's refusal. The promise is made before the lock, so that the first failure
  // is caught.
  const failure = new Promise((resolve) =>
    ben.on(ClientEvent.Sync, (state, _, data) => {
      if (state === SyncState.Reconnecting || state === SyncState.Error) resolve(data?.error);
    }),
  );
  chat.homeserver.lockUser(BEN, 'M_USER_LOCKED');
  expect(await failure).toMatchObject({ errcode: 'M_USER_LOCKED', httpStatus: 403 });
});
