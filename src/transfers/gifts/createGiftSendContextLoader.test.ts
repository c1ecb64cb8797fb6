/*
 * Checks the gift context loader against a small fake server whose session and answers each test
 * can bend. The cases follow the loader's own order: route parameters, session, both lists, the
 * session again, then the friend and the Tokens. The recorded callers show which session asked, or
 * that nobody was asked at all.
 */
import { testHolding } from '@/tokens/holding.testing';
import type { ChatFriend } from '@/services/api/types';
import type { FinancialSession } from '@/session/types';

import { testPeople, testSessionOf } from '../payments.testing';
import { createGiftSendContextLoader } from './createGiftSendContextLoader';

const ROOM = '!room:example.test';
const BOB = testPeople.bob.userId;
const bob: ChatFriend = {
  friendshipId: 'f',
  roomId: ROOM,
  remark: null,
  user: { id: BOB, nickname: 'Bob' } as ChatFriend['user'],
};
const coffee = testHolding();

/**
 * Everything returned is live: the fakes read answers and server.current when they are called, so
 * a test may change them after setUp and before load.
 */
function setUp() {
  // The second holding has a balance of 0 and is there to be filtered out of the result.
  const answers: { assets: unknown; friends: unknown } = {
    assets: { code: 0, data: [coffee, testHolding({ balance: '0' })] },
    friends: { code: 0, data: [bob] },
  };
  const callers: unknown[] = [];
  const server = {
    current: testSessionOf('alice') as FinancialSession | null,
    /** Called when both lists have been asked for. */
    onAnswer: () => {},
  };
  // Both lists are requested together, so the second call is the moment when both are under way.
  // onAnswer runs there, before the loader looks at the session again, which is how a test changes
  // the account in between.
  const answer = (name: keyof typeof answers) => async (caller: unknown) => {
    callers.push(caller);
    if (callers.length === 2) server.onAnswer();
    return answers[name] as never;
  };
  const load = createGiftSendContextLoader({
    prepareFinancialSession: async () => server.current,
    // Matches by user alone: a renewed session of the same user is returned in its new form,
    // another user's gives null.
    presentSession: async ({ userId }) =>
      userId === server.current?.userId ? server.current : null,
    getConsumerAssets: (_, caller) => answer('assets')(caller),
    getChatFriends: answer('friends'),
  });
  return { load, answers, callers, server };
}

// The id is passed in upper case to show that the friend is found regardless of case.
test('finds the friend of the room and the Tokens that can be given', async () => {
  const { load, callers } = setUp();
  const session = testSessionOf('alice');
  const context = await load(ROOM, BOB.toUpperCase());
  expect(context).toEqual({ session, friend: bob, assets: [coffee] });
  expect(callers).toEqual([session, session]);
});

// The last two ids have the shape of a UUID and fail on one digit each: the version is 0 in the
// first, the variant is c in the second.
test.each([
  ['a blank room', '  ', BOB],
  ['nobody', ROOM, undefined],
  ['an id without version', ROOM, '00000000-0000-0000-8000-00000000000b'],
  ['an id of another variant', ROOM, '00000000-0000-4000-c000-00000000000b'],
])('asks nobody about %s', async (_, room, person) => {
  const { load, callers } = setUp();
  await expect(load(room, person)).rejects.toMatchObject({ code: 'INVALID_ROUTE' });
  expect(callers).toEqual([]);
});

// In the first row both lists fail and the assets are reported, because they are unpacked first.
// The others show that code 0 without data is still a failure, and that the right person in
// another room is no match.
test.each([
  ['ASSETS_UNAVAILABLE', { assets: { code: 500 }, friends: { code: 500 } }],
  ['FRIEND_UNAVAILABLE', { friends: { code: 0, data: null } }],
  ['FRIEND_UNAVAILABLE', { friends: { code: 0, data: [{ ...bob, roomId: '!other' }] } }],
])('fails with %s', async (code, bent) => {
  const { load, answers } = setUp();
  Object.assign(answers, bent);
  await expect(load(ROOM, BOB)).rejects.toMatchObject({ code });
});

// The context must carry the session as it is after the requests, not the one they were made with.
test('goes on with a token that is renewed meanwhile', async () => {
  const { load, server } = setUp();
  const renewed = testSessionOf('alice', { revision: 2 });
  server.onAnswer = () => {
    server.current = renewed;
  };
  expect(await load(ROOM, BOB)).toMatchObject({ session: renewed });
});

// The second load starts with nobody signed in, so it stops before asking for any list and ends
// with the other code.
test('drops the answers for an account that has gone meanwhile', async () => {
  const { load, server } = setUp();
  server.onAnswer = () => {
    server.current = testSessionOf('bob');
  };
  await expect(load(ROOM, BOB)).rejects.toMatchObject({ code: 'SESSION_CHANGED' });
  server.current = null;
  await expect(load(ROOM, BOB)).rejects.toMatchObject({ code: 'SESSION_UNAVAILABLE' });
});
