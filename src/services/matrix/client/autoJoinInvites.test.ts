/*
 * Tests which invitations are trusted, and then how trusted ones are joined over time. A fake
 * client emits membership events and keeps memberships in a map, while the list of friends grows
 * when a test adds to `friendRoomIds`. Fake timers stand in for the waits between looks and for
 * the pauses that the server demands, so the counts of calls show exactly when something was
 * tried.
 */
import { EventEmitter } from 'node:events';

import type { MatrixClient } from 'matrix-js-sdk';

import { autoJoinInvites } from './autoJoinInvites';
import { EMPTY_INVITE_ALLOW_LIST, type InviteAllowList, isInviteAllowed } from './inviteTrust';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());
/**
 * Also lets promise callbacks run, so `pass()` with no time at all is enough to finish work that
 * waits for no timer.
 */
const pass = (ms = 0) => jest.advanceTimersByTimeAsync(ms);

/**
 * A friend's room is trusted whoever invites, even when the inviter is unknown; the notice room
 * needs the bot as inviter, and the bot counts for nothing elsewhere.
 */
const list = { friendRoomIds: new Set(['!bob']), systemRoomId: '!notices', botUserId: '@bot' };

test.each([
  ['!bob', '@anybody', true],
  ['!bob', undefined, true],
  ['!notices', '@bot', true],
  ['!notices', '@eve', false],
  ['!notices', undefined, false],
  ['!eve', '@bot', false],
])('an invitation to %s by %s is trusted: %s', (roomId, inviter, isTrusted) => {
  expect(isInviteAllowed(list, roomId, inviter)).toBe(isTrusted);
  expect(isInviteAllowed(EMPTY_INVITE_ALLOW_LIST, roomId, inviter)).toBe(false);
});

/** A client whose rooms are invitations, and an app server that lists friends when told to. */
function setUp() {
  const friendRoomIds = new Set<string>();
  // Copies the set, so a friend added later appears in the next loaded list and not in one already
  // handed out.
  const loadList = jest.fn(async (): Promise<InviteAllowList> => ({
    friendRoomIds: new Set(friendRoomIds),
  }));
  const memberships = new Map<string, string>();
  const direct: Record<string, string[]> = {};
  const joinRoom = jest.fn(async (roomId: string) => void memberships.set(roomId, 'join'));
  const events = new EventEmitter();
  const client = Object.assign(events, {
    joinRoom,
    getRooms: () => [],
    getAccountData: () => ({ getContent: () => ({ ...direct }) }),
    async setAccountData(_type: string, content: typeof direct) {
      // Opens a gap between reading and writing. If two joins recorded their rooms at the same
      // time, both would start from an empty record and the second would overwrite '!one'.
      await pause();
      Object.assign(direct, content);
    },
  });
  const pause = () => Promise.resolve();
  const invite = (roomId: string) => {
    memberships.set(roomId, 'invite');
    events.emit('Room.myMembership', {
      roomId,
      getMyMembership: () => memberships.get(roomId),
      getDMInviter: () => '@inviter',
    });
  };
  const stop = autoJoinInvites(client as unknown as MatrixClient, loadList);
  return { friendRoomIds, loadList, memberships, joinRoom, direct, invite, stop };
}

test('rooms of friends are joined together, and noted under who invited', async () => {
  const { friendRoomIds, invite, loadList, direct } = setUp();
  friendRoomIds.add('!one').add('!two');
  invite('!one');
  invite('!two');
  await pass();
  expect(direct).toEqual({ '@inviter': ['!one', '!two'] });
  // The second invitation arrives while the list is still loading and shares that request.
  expect(loadList).toHaveBeenCalledTimes(1);
});

test('rooms are joined at the pace that the server names, until the user is in all', async () => {
  const { friendRoomIds, invite, joinRoom, memberships } = setUp();
  const rooms = ['!1', '!2', '!3', '!4'];
  let freeAt = Date.now();
  joinRoom.mockImplementation(async (roomId) => {
    const limit = { httpStatus: 429, data: { retry_after_ms: 10_000 } };
    // From the second room on, a join is refused until 10 seconds have passed since the last
    // success.
    if (Date.now() < freeAt) throw Object.assign(new Error('Too many rooms'), limit);
    freeAt = Date.now() + 10_000;
    memberships.set(roomId, 'join');
  });
  for (const room of rooms) friendRoomIds.add(room);
  for (const room of rooms) invite(room);
  await pass(30_000);
  expect(rooms.map((room) => memberships.get(room))).toEqual(Array(4).fill('join'));
  // At 0 s all four are tried and '!1' gets in; the other three wait behind one another and get in
  // at 10, 20 and 30 s. That makes 4 + 3 calls.
  expect(joinRoom).toHaveBeenCalledTimes(7);
});

test('a friendship that is listed late still opens its room; others are looked at four times', async () => {
  const { friendRoomIds, invite, loadList, joinRoom } = setUp();
  invite('!late');
  invite('!stranger');
  await pass(2000);
  expect(joinRoom).not.toHaveBeenCalled();
  friendRoomIds.add('!late');
  await pass(5000);
  expect(joinRoom.mock.calls).toEqual([['!late']]);
  await pass(10 * 60_000);
  expect(joinRoom).toHaveBeenCalledTimes(1);
  // Once on arrival, then after 2, 7, 22 and 52 seconds. '!late' is joined at 7 s; '!stranger'
  // keeps the looks going until the delays run out.
  expect(loadList).toHaveBeenCalledTimes(5);
});

test('a join that failed is tried again', async () => {
  const { friendRoomIds, invite, joinRoom, memberships } = setUp();
  friendRoomIds.add('!bob');
  joinRoom.mockRejectedValueOnce(new Error('offline')).mockRejectedValueOnce(new Error('offline'));
  invite('!bob');
  await pass(7000);
  // Tries at 0, 2 and 7 seconds: the second failure moves on to the next delay instead of starting
  // over.
  expect(joinRoom).toHaveBeenCalledTimes(3);
  expect(memberships.get('!bob')).toBe('join');
});

test('an invitation that was declined elsewhere, or seen by a client that is gone, stays alone', async () => {
  const { friendRoomIds, invite, joinRoom, memberships, stop } = setUp();
  invite('!declined');
  invite('!open');
  await pass(1000);
  memberships.set('!declined', 'leave');
  friendRoomIds.add('!declined');
  await pass(1000);
  // '!declined' was dropped by the look at 2 s, although its room was listed by then. '!open'
  // would have been joined at 7 s, had the timer not been cleared.
  stop();
  friendRoomIds.add('!open');
  await pass(60_000);
  expect(joinRoom).not.toHaveBeenCalled();
});
