/*
 * Checks the conversation list, the reading of rooms and the message search together, on rooms of
 * the real library whose server calls are replaced by mocks. Each test builds its own client,
 * block list and outbox through one setup function, fills rooms with events at known times, and
 * then compares what the list, the room and the search make of them. The times matter throughout,
 * since a block hides only what came after it. The last test also lets history be paged in, and
 * counts the requests that this takes.
 */
import {
  MatrixEvent,
  type NotificationCountType,
  type PushRuleActionName,
  Room,
} from 'matrix-js-sdk';

import { t } from '@/i18n';
import { reuseEqual } from '@/loading/reuseEqual';
import type { BlockedEntry } from '@/services/api/types';
import { createBlockList } from '@/services/friends/createBlockList';

import { createConversations } from './createConversations';
import { createMessageSearch } from './createMessageSearch';
import { createOutbox } from '../sending/createOutbox';
import { createRoomReading } from './createRoomReading';
import { newMatrixClient } from '../client/newMatrixClient';

const ME = '@me:tavrin.test';
const ANN = '@ann:tavrin.test';
const BOB = '@bob:tavrin.test';
/**
 * Lies between the first message of a room, at 1000, and the second, at 2000, so a block cuts
 * right after the first.
 */
const BLOCKED_AT = 1500;

type Say = [sender: string, body: string];
type About = { members?: string[]; said?: Say[]; group?: object; unread?: number };

/** Rooms of the real library, without a server. What is said gets the times 1000, 2000, … */
async function setUp(blocked: Partial<BlockedEntry>[] = []) {
  const client = newMatrixClient({
    homeserverUrl: 'https://tavrin.test',
    matrixUserId: ME,
    accessToken: '',
  });
  const clients = { getMatrixClient: async () => client, getMatrixClientIfReady: () => client };
  // A test names only whom or what is blocked, by roomId or matrixUserId; its fields come last and
  // win over these defaults.
  const entries = blocked.map((entry) => ({
    blockedId: '1',
    blockedType: 'user' as const,
    createdAt: new Date(BLOCKED_AT).toISOString(),
    ...entry,
  }));
  const blocks = createBlockList(async () => ({ code: 0, message: 'ok', data: entries }));
  // roomMessages asks the block list without waiting, so the entries must have arrived before a
  // test goes on.
  await blocks.blockedRoomsReady();
  // markRoomRead sends both of these, and there is no server to take them.
  jest.spyOn(client, 'sendReadReceipt').mockResolvedValue({});
  jest.spyOn(client, 'setRoomReadMarkers').mockResolvedValue({});

  async function addRoom(roomId: string, { members = [ANN], said = [], group, unread = 0 }: About) {
    const room = new Room(roomId, client, ME);
    const state = [ME, ...members].map((userId) => ({
      type: 'm.room.member',
      state_key: userId,
      content: { membership: 'join', displayname: userId.slice(1, 4) },
    }));
    // An empty object as group still adds this event, just without a groupId; only a missing group
    // leaves it out.
    const marker = { type: 'com.tavrin.group', state_key: '', content: group };
    const messages = said.map(([sender, body], at) => ({
      type: 'm.room.message',
      sender,
      event_id: `$${roomId}${at + 1}`,
      origin_server_ts: (at + 1) * 1000,
      content: { msgtype: 'm.text', body },
    }));
    // The event's own fields are spread last. Messages thus keep their sender and an id like
    // '$!ann1', while memberships get ME and an id like '$!anns0'.
    const events = [...state, ...(group ? [marker] : []), ...messages].map(
      (event, at) =>
        new MatrixEvent({ event_id: `$${roomId}s${at}`, room_id: roomId, sender: ME, ...event }),
    );
    // The memberships have to enter the room's state, because recalculate takes the user's own
    // membership and the room's name from there. Without them the room wouldn't count as joined.
    await room.addLiveEvents(events, { addToState: true });
    room.recalculate();
    // The library gets this number from a sync, which doesn't take place here.
    room.setUnreadNotificationCount('total' as NotificationCountType, unread);
    // Makes the room known to getRoom and getRooms; markRoomRead would otherwise return without
    // doing anything.
    client.store.storeRoom(room);
    return room;
  }

  // The list and the reading share one outbox and one block list, so they see the same events and
  // blocks.
  const outbox = createOutbox(clients);
  const { listConversations } = createConversations(clients, blocks, outbox, t);
  return {
    client,
    addRoom,
    listConversations,
    search: createMessageSearch(clients, blocks),
    ...createRoomReading(clients, blocks, outbox, () => {}),
    // Also fails when the list holds more than one conversation, so a test can't look at the wrong
    // one by chance.
    async only() {
      const [conversation, ...others] = await listConversations();
      expect(others).toEqual([]);
      return conversation;
    },
    // Stands for a receipt that came from the server. It isn't marked as made up by the library,
    // so readUpTo takes it into account.
    receipt: (room: Room, eventId: string) =>
      room.addReceipt(
        new MatrixEvent({
          type: 'm.receipt',
          content: { [eventId]: { 'm.read': { [ME]: { ts: 1 } } } },
        }),
      ),
  };
}

test('the newest conversation comes first; rooms in which nothing happened are left out', async () => {
  const { addRoom, listConversations } = await setUp();
  await addRoom('!old', { said: [[ANN, 'Hi']] });
  await addRoom('!new', {
    members: [BOB],
    said: [
      [BOB, 'Hi'],
      [ME, 'Hello'],
    ],
    unread: 0,
  });
  // '!new' was added last, but it leads because its last message is from 2000 and that of '!old'
  // from 1000. An own message serves as a preview too.
  const listed = await listConversations();
  expect(listed.map(({ title, lastMessage }) => [title, lastMessage])).toEqual([
    ['bob', 'Hello'],
    ['ann', 'Hi'],
  ]);
});

test('a conversation keeps its record until it changes, wherever it stands in the list', async () => {
  const { addRoom, listConversations } = await setUp();
  const ann = await addRoom('!ann', { said: [[ANN, 'Hi']] });
  const said: Say[] = [
    [BOB, 'Hi'],
    [BOB, 'Hello'],
  ];
  await addRoom('!bob', { members: [BOB], said });
  const before = await listConversations();
  // toBe asks for the very same array, not just an equal one.
  expect(await listConversations()).toBe(before);
  const news = { type: 'm.room.message', sender: ANN, room_id: '!ann', event_id: '$news' };
  const content = { msgtype: 'm.text', body: 'News' };
  await ann.addLiveEvents([new MatrixEvent({ ...news, content, origin_server_ts: 9000 })], {
    addToState: false,
  });
  const after = await listConversations();
  expect(after.map(({ lastMessage }) => lastMessage)).toEqual(['News', 'Hello']);
  // Bob's room led with 2000 against 1000. Ann's news from 9000 moves it to the second place,
  // where it must still be the same object.
  expect(after[1]).toBe(before[0]);
  expect(reuseEqual(before, after)[1]).toBe(before[0]); // as the loaders of the screens pass it on
});

test('a muted room counts nothing, a rule that notifies mutes nothing', async () => {
  const { addRoom, client, only } = await setUp();
  await addRoom('!ann', { said: [[ANN, 'Hi']], unread: 3 });
  expect(await only()).toMatchObject({ unreadCount: 3 });
  const rule = { rule_id: '!ann', default: false, enabled: true };
  // A rule for the room without any action is what mutes it. The rules are set on the client
  // directly, and the next listing has to notice.
  client.pushRules = { global: { room: [{ ...rule, actions: [] }] } };
  expect(await only()).toMatchObject({ unreadCount: 0 });
  const notify = 'notify' as PushRuleActionName.Notify;
  client.pushRules = { global: { room: [{ ...rule, actions: [notify] }] } };
  expect(await only()).toMatchObject({ unreadCount: 3 });
});

test('of a blocked friend only what they said before the block is shown', async () => {
  const { addRoom, only, roomMessages, client } = await setUp([{ roomId: '!ann' }]);
  const said: Say[] = [
    [ANN, 'Before'],
    [ANN, 'After'],
  ];
  const room = await addRoom('!ann', { said, unread: 1 });
  expect(await only()).toMatchObject({
    lastMessage: 'Before',
    lastTimestamp: 2000,
    unreadCount: 0,
  });
  // 'Before' is from 1000 and 'After' from 2000, on either side of the block at 1500.
  expect(roomMessages(room, ME, client).map(({ body }) => body)).toEqual(['Before']);
});

test.each([
  ['a group', { groupId: '1' }, { lastMessage: 'bob: Hello', unreadCount: 2, groupId: '1' }],
  ['a group without a name for it', {}, { lastMessage: 'Psst', unreadCount: 3 }],
])('in %s nobody hears a blocked member', async (_, group, expected) => {
  const { addRoom, only, roomMessages, client, search } = await setUp([{ matrixUserId: ANN }]);
  const said: Say[] = [
    [ANN, 'Hi'],
    [BOB, 'Hello'],
    [ANN, 'Psst'],
  ];
  const room = await addRoom('!group', { members: [ANN, BOB], said, group, unread: 3 });
  expect(await only()).toMatchObject(expected);
  // Ann's 'Hi' from 1000 is older than her block and stays; her 'Psst' from 3000 goes.
  expect(roomMessages(room, ME, client).map(({ body }) => body)).toEqual(['Hi', 'Hello']);

  // Turned round, the server's hits run 'Psst' at 3000, 'Hello' at 2000, 'Hi' at 1000. The search
  // must pass over the first, which Ann sent after her block, and stop at the second.
  const results = [...said].reverse().map(([sender, body], at) => ({
    result: {
      ...{ type: 'm.room.message', room_id: '!group', sender },
      ...{ origin_server_ts: 3000 - at * 1000, content: { msgtype: 'm.text', body } },
    },
  }));
  const answer = { search_categories: { room_events: { results } } };
  jest.spyOn(client, 'search').mockResolvedValue(answer as never);
  const find = async (text: string) => [
    ...(await search(text, ['!group'], new AbortController().signal)),
  ];
  // The spaces are trimmed and 'ell' is found inside a word. The only wanted room then has its
  // hit, so the loop ends before the first request.
  expect(await find(' ell ')).toEqual([['!group', 'Hello']]); // among the loaded messages
  expect(client.search).not.toHaveBeenCalled();
  // No loaded message holds this word, so the server is asked. The mock gives the same hits
  // whatever the text.
  expect(await find('elsewhere')).toEqual([['!group', 'Hello']]); // what the server answers
});

test('what was read here counts before the server knows, and less than what was read elsewhere', async () => {
  const { addRoom, only, markRoomRead, receipt } = await setUp();
  const said: Say[] = [
    [ANN, 'One'],
    [ANN, 'Two'],
  ];
  const room = await addRoom('!ann', { said, unread: 2 });
  // Leaves this device's own marker at '$!ann2', the newest message. No receipt comes back from
  // the mocked call, so the 0 below rests on that marker alone.
  await markRoomRead('!ann');
  expect(await only()).toMatchObject({ unreadCount: 0 });

  const more = ['Three', 'Four'].map((body, at) => ({
    ...{ type: 'm.room.message', sender: ANN, room_id: '!ann', event_id: `$more${at}` },
    ...{ origin_server_ts: 5000 + at, content: { msgtype: 'm.text', body } },
  }));
  await room.addLiveEvents(
    more.map((event) => new MatrixEvent(event)),
    { addToState: false },
  );
  expect(await only()).toMatchObject({ unreadCount: 2 });
  // '$more0' stands later in the room than the own marker, so the receipt wins and only '$more1'
  // is left unread.
  receipt(room, '$more0');
  expect(await only()).toMatchObject({ unreadCount: 1 });
});

test('an edit changes no words that somebody may have answered', async () => {
  const { addRoom, client, roomMessages, only } = await setUp();
  const room = await addRoom('!ann', { said: [[ANN, 'Lend me 5?']] });
  // The relation points to '$!ann1', the id that addRoom gives to the first message.
  const edit = new MatrixEvent({
    ...{ type: 'm.room.message', sender: ANN, room_id: '!ann', event_id: '$edit' },
    origin_server_ts: 5000,
    content: {
      ...{ msgtype: 'm.text', body: '* Lend me 500?' },
      'm.new_content': { msgtype: 'm.text', body: 'Lend me 500?' },
      'm.relates_to': { rel_type: 'm.replace', event_id: '$!ann1' },
    },
  });
  await room.addLiveEvents([edit], { addToState: false });
  await new Promise((resolve) => setTimeout(resolve)); // the library looks for what is replaced
  const said = roomMessages(room, ME, client).map(({ body }) => body);
  // The edit stands as a message of its own with its outer body, star included; the text in
  // m.new_content replaces nothing.
  expect(said).toEqual(['Lend me 5?', '* Lend me 500?']);
  expect(await only()).toMatchObject({ lastMessage: '* Lend me 500?' });
});

test('older events are asked for only where a preview or the count of a group needs them', async () => {
  const { addRoom, listConversations, client, receipt } = await setUp([{ matrixUserId: BOB }]);
  const said: Say[] = [[ANN, 'New']];
  const group = { groupId: '1' };
  const rooms = await Promise.all([
    addRoom('!quiet', {}),
    addRoom('!read', { said }),
    addRoom('!counted', { said, unread: 45 }),
    addRoom('!group', { said, group, unread: 45 }),
    addRoom('!muted', { said, group, unread: 45 }),
  ]);
  const rule = { rule_id: '!muted', default: false, enabled: true, actions: [] };
  client.pushRules = { global: { room: [rule] } };
  for (const room of rooms) {
    // '$boundary' isn't loaded in any of the rooms, so how far the user has read can only be
    // learned by paging back.
    receipt(room, '$boundary');
    // Gives the live timeline a token to page back from, without which hasOlderEvents says no.
    room.oldState.paginationToken = 'older';
  }
  const asked: string[] = [];
  let open = 0;
  let mostOpen = 0;
  // The timeout keeps each request open for a moment, so that requests of different rooms overlap
  // and mostOpen can measure it.
  jest.spyOn(client, 'createMessagesRequest').mockImplementation(async (room_id) => {
    mostOpen = Math.max(mostOpen, (open += 1));
    await new Promise((resolve) => setTimeout(resolve));
    open -= 1;
    asked.push(room_id);
    // The seventh page for '!group' brings the event its receipt points to, which ends the paging
    // there. The other pages hold only topics, which give '!quiet' no preview.
    const isBoundary = asked.filter((id) => id === '!group').length === 7;
    const event = { type: 'm.room.topic', sender: ANN, room_id, content: {}, origin_server_ts: 1 };
    const event_id = isBoundary ? '$boundary' : `$older${asked.length}`;
    // Each answer needs an event with a new id and a token for the next page; an empty page or a
    // missing token would end the paging early.
    return { start: '', end: `older${asked.length}`, chunk: [{ ...event, event_id }] };
  });
  const unread = async () =>
    Object.fromEntries((await listConversations()).map((one) => [one.roomId, one.unreadCount]));
  // The list answers at once with the counts it has, 45 for '!group', and doesn't wait for older
  // pages.
  expect(await unread()).toMatchObject({ '!read': 0, '!counted': 45, '!group': 45, '!muted': 0 });
  const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
  while (asked.length < 12) await wait(5);
  // Leaves time for a thirteenth request, which would then show up in the numbers below.
  await wait(20);
  const count = (id: string) => asked.filter((one) => one === id).length;
  // '!quiet' stops at the limit of five pages and '!group' at its boundary. As 5 + 7 = 12, the
  // other three rooms asked for nothing, and no more than two requests were open together.
  expect([count('!quiet'), count('!group'), asked.length, mostOpen]).toEqual([5, 7, 12, 2]);
  // Only 'New' is a message after the boundary, so the room's own count of 1 takes the place of
  // 45.
  expect(await unread()).toMatchObject({ '!group': 1 });
});
