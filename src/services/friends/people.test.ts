/*
 * Tests the block list and the room peers against a faked server, and with them the brief memory
 * that both rest on. The block tests move a hand-driven clock past the 30 seconds for which an
 * answer counts as fresh, and swap the server's answer between calls. What matters throughout is
 * which answer is kept when a change, a slow reply or a failure comes in between.
 */
import type { BlockedEntry, ChatFriend } from '@/services/api/types';

import { createBlockList } from './createBlockList';
import { createRoomPeers } from './createRoomPeers';

const answer = <T>(data: T) => ({ code: 0, message: 'ok', data });
const block = (change: Partial<BlockedEntry>): BlockedEntry => ({
  blockedId: '1',
  blockedType: 'user',
  createdAt: '2026-03-05T10:00:00Z',
  ...change,
});

function setUp() {
  let time = 0;
  // Three cases in one list: a normal block, one whose date can't be parsed and so counts from 0,
  // and a merchant, who is noted as a person but not by room.
  const getBlockedList = jest.fn(async () =>
    answer([
      block({ matrixUserId: '@bob', roomId: '!bob' }),
      block({ matrixUserId: '@eve', roomId: '!eve', createdAt: 'soon' }),
      block({ matrixUserId: '@cafe', roomId: '!cafe', blockedType: 'merchant' }),
    ]),
  );
  const blocks = createBlockList(getBlockedList, () => time);
  return { blocks, getBlockedList, pass: (ms: number) => void (time += ms) };
}

test('a block hides a person from its moment on, and a merchant only in groups', async () => {
  const { blocks } = setUp();
  await blocks.blockedRoomsReady();
  expect(['!bob', '!eve', '!cafe', '!ann'].map(blocks.blockedAtForRoom)).toEqual([
    Date.UTC(2026, 2, 5, 10),
    0,
    undefined,
    undefined,
  ]);
  // The comparison is strict: what was said in the very millisecond of the block still shows, one
  // millisecond later it doesn't.
  const blockedAt = Date.UTC(2026, 2, 5, 10);
  expect([blockedAt, blockedAt + 1].map((at) => blocks.wasBlocked('@cafe', at))).toEqual([
    false,
    true,
  ]);
});

test('the list is asked for once in 30 seconds, and again after a change', async () => {
  const { blocks, getBlockedList, pass } = setUp();
  // The second call finds the first request still on its way and joins it.
  await Promise.all([blocks.blockedRoomsReady(), blocks.blockedRoomsReady()]);
  // Exactly 30,000 ms old is still fresh, since the limit is inclusive.
  pass(30_000);
  await blocks.blockedRoomsReady();
  expect(getBlockedList).toHaveBeenCalledTimes(1);
  // This sends the second request itself; the call after it joins that one, so the count stops at
  // 2.
  blocks.clearBlockedRoomsCache();
  await blocks.blockedRoomsReady();
  expect(getBlockedList).toHaveBeenCalledTimes(2);
});

test('a list from before a change is not kept', async () => {
  const { blocks, getBlockedList } = setUp();
  // The request goes out before the mock is changed, so it brings the old list with three people.
  // Clearing detaches it, and its late answer is dropped.
  const early = blocks.blockedRoomsReady();
  getBlockedList.mockResolvedValue(answer([]));
  blocks.clearBlockedRoomsCache();
  await Promise.all([early, blocks.blockedRoomsReady()]);
  expect(blocks.hasBlockedPeople()).toBe(false);
});

test('nobody waits for a newer list, but everybody hears of it', async () => {
  const { blocks, getBlockedList, pass } = setUp();
  await blocks.blockedRoomsReady();
  const heard = jest.fn();
  blocks.subscribeBlocks(() => heard(blocks.hasBlockedPeople()));
  const { promise, resolve } = Promise.withResolvers<ReturnType<typeof answer<BlockedEntry[]>>>();
  getBlockedList.mockReturnValue(promise);
  // The old list is now stale, so the next call asks again; it must still return while that
  // promise is open, or the test would hang here.
  pass(31_000);
  await blocks.blockedRoomsReady();
  blocks.clearBlockedRoomsCache(); // somebody was unblocked
  expect(blocks.blockedAtForRoom('!bob')).toBeDefined();
  resolve(answer([]));
  // A timer fires after the pending promise callbacks, so by then the new list is stored and the
  // subscriber told.
  await new Promise((done) => setTimeout(done));
  expect(heard).toHaveBeenLastCalledWith(false);
});

test('nobody is unblocked by a lost connection', async () => {
  const { blocks, getBlockedList, pass } = setUp();
  await blocks.blockedRoomsReady();
  pass(31_000);
  getBlockedList.mockRejectedValue(new Error('offline'));
  await blocks.blockedRoomsReady();
  expect(blocks.blockedAtForRoom('!bob')).toBeDefined();
});

test('a direct room belongs to the friend whose room it is', async () => {
  const friend: ChatFriend = {
    friendshipId: '1',
    roomId: '!bob',
    remark: 'Bobby',
    user: { id: 'bob', nickname: 'Bob', username: 'bob', walletAddress: '0xb' },
  };
  const friends: ChatFriend[] = [];
  // Copied for each answer, so that the push below can't slip into the list that is already
  // remembered.
  const { peerForRoom } = createRoomPeers(async () => answer([...friends]));
  expect(await peerForRoom('!bob')).toBeNull();
  friends.push(friend); // just now
  // The remembered list is empty, so the miss makes the lookup forget it and ask once more before
  // it gives up.
  expect(await peerForRoom('!bob')).toEqual({
    userId: 'bob',
    name: 'Bobby',
    walletAddress: '0xb',
  });
  expect(await peerForRoom('!cafe')).toBeNull();
});
