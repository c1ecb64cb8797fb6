/*
 * Checks how friendships, blocks, groups and a reset show up as rooms in real matrix-js-sdk
 * clients. Each test opens its own sandbox, and `signIn` gives a person two ways in: `call` for
 * the app server and `chat` for the started client. A test acts on one side and looks at the
 * other, with `until` where a change has to arrive by sync first.
 */
import type { MatrixClient, Room } from 'matrix-js-sdk';

import { accountId } from '../seed/people';
import { type OpenSandbox, openSandbox } from '../testClient';
import { newId } from '../world/ids';
import { matrixUserOf } from '../world/rooms';
import { createChatClients, quietLibrary, until } from './chatClients';

let open: OpenSandbox;
let clients: ReturnType<typeof createChatClients>;

beforeAll(quietLibrary);
beforeEach(async () => {
  open = await openSandbox();
  clients = createChatClients(open.sandbox.url);
});
// The clients stop first, so that they don't go on syncing with a closing server. Returning the
// close lets Jest wait for it.
afterEach(() => {
  clients.stop();
  return open.sandbox.close();
});

/** Somebody's app server and chat client. */
async function signIn(handle: string) {
  const call = await open.signIn(handle);
  const { data } = await call('POST /chat/session');
  const chat = await clients.start(data.matrixUserId, data);
  return { call, chat, id: accountId(handle), userId: matrixUserOf({ id: accountId(handle) }) };
}

/**
 * The empty array makes `flatMap` drop events without a body, such as membership changes, so that
 * message texts remain.
 */
const textsOf = (room: Room) =>
  room
    .getLiveTimeline()
    .getEvents()
    .flatMap((event) => event.getContent().body ?? []);
const isIn = (client: MatrixClient, roomId: string) =>
  client.getRoom(roomId)?.getMyMembership() === 'join';

test('friends share one room: one joins, one is invited; who leaves finds it again', async () => {
  const [alice, dave] = [await signIn('alice'), await signIn('dave')];
  const [request] = (await alice.call('GET /chat/friends/requests')).data;
  const accepted = await alice.call(`POST /chat/friends/requests/${request.friendshipId}/accept`);
  const { roomId } = accepted.data;
  // Alice accepts, so she creates the room, and Dave, who had asked, gets the invitation.
  await until(() => dave.chat.getRoom(roomId)?.getDMInviter() === alice.userId);
  await dave.chat.joinRoom(roomId);
  await dave.chat.sendTextMessage(roomId, 'Hi');

  await alice.call(`DELETE /chat/friends/${request.friendshipId}`);
  await until(() => alice.chat.getRoom(roomId)?.getMyMembership() === 'leave');
  expect(isIn(dave.chat, roomId)).toBe(true);

  const again = { addresseeId: 'dave', source: 'SEARCH' };
  // Dave never left, so the room still exists and Alice joins it again instead of getting a new
  // one; his earlier message proves it below.
  expect((await alice.call('POST /chat/friends/requests', again)).data.roomId).toBe(roomId);
  await until(() => isIn(alice.chat, roomId));
  expect(textsOf(alice.chat.getRoom(roomId)!)).toEqual(['Hi']);
});

test('whoever is blocked can say nothing in the direct room', async () => {
  const [alice, bob] = [await signIn('alice'), await signIn('bob')];
  const friends = (await alice.call('GET /chat/friends')).data;
  const { roomId } = friends.find((friend: any) => friend.user.username === 'bob');
  const block = { blockedId: bob.id, blockedType: 'user' };

  await alice.call('POST /consumer/moderation/blocks', block);
  await expect(bob.chat.sendTextMessage(roomId, 'Hey')).rejects.toMatchObject({
    errcode: 'M_FORBIDDEN',
  });
  await alice.call(`DELETE /consumer/moderation/blocks/${bob.id}`, block);
  await bob.chat.sendTextMessage(roomId, 'Hey again');
});

test('a group’s room follows its members, name and end; newcomers read from their joining on', async () => {
  const [alice, bob] = [await signIn('alice'), await signIn('bob')];
  // Takes the action first and the person second: `act(path, body)(bob)` sends it as Bob, with a
  // new request id for each call.
  const act =
    (path: string, body: object) =>
    ({ call }: typeof alice) =>
      call(path, { requestId: newId(), ...body });
  const made = await act('POST /chat/groups', { name: 'Picnic', userIds: [bob.id] })(alice);
  const { id, roomId } = made.data;
  const room = await until(() => alice.chat.getRoom(roomId));
  expect(room.currentState.getStateEvents('com.tavrin.group', '')!.getContent()).toEqual({
    groupId: id,
  });
  await alice.chat.sendTextMessage(roomId, 'Before');
  // Bob is invited to the group but hasn't accepted, and `syncGroupRoom` takes in members who have
  // joined, so his client knows no room yet.
  expect(bob.chat.getRoom(roomId)).toBeNull();

  await act(`POST /chat/groups/${id}/respond`, { accept: true })(bob);
  await until(() => isIn(bob.chat, roomId));
  await alice.chat.sendTextMessage(roomId, 'After');
  const bobsRoom = bob.chat.getRoom(roomId)!;
  await until(() => textsOf(bobsRoom).length > 0);
  // Asks the server for older messages too. 'Before' has to stay missing even then, because group
  // rooms are created with the history `joined`.
  await bob.chat.scrollback(bobsRoom, 60);
  expect(textsOf(bobsRoom)).toEqual(['After']);
  expect(bobsRoom.getUnreadNotificationCount()).toBe(1);

  await bob.call(`PATCH /chat/groups/${id}/notifications`, { muted: true });
  await until(() => bobsRoom.getUnreadNotificationCount() === 0);
  await act(`POST /chat/groups/${id}/actions`, { action: 'EDIT', name: 'Barbecue' })(alice);
  await until(() => bobsRoom.name === 'Barbecue');
  await act(`POST /chat/groups/${id}/actions`, { action: 'DISSOLVE' })(alice);
  await until(() => bobsRoom.getMyMembership() === 'leave');
});

test('a client goes on in the new world after a reset', async () => {
  const alice = await signIn('alice');
  await open.turn('POST /reset', {});
  const account = open.sandbox.world.accounts.get(alice.id)!;
  const friend = open.sandbox.world.accounts.get(accountId('dave'))!;
  // Both accounts were looked up after the reset, so they belong to the new world, while Alice's
  // client is still the one started before. Dave counts as the accepter here, which makes him the
  // inviter that the client has to see.
  open.sandbox.world.rooms.ensureDirectRoom(friend, account);
  await until(() =>
    alice.chat.getRooms().some((room) => room.getDMInviter() === matrixUserOf(friend)),
  );
});
