/*
 * Drives the badge loop with fake timers and a server that answers only when a test says so, which
 * lets a test change the account or send requests in the middle of a run. What the loop publishes
 * is collected as a list of chat counts, where 0 also stands for a publish without a summary.
 */
import type { FinancialSession } from '@/session';

import { createBadgeLoop } from './createBadgeLoop';

const account = (userId: string) => ({ userId }) as FinancialSession;
const badges = (chat: number) => ({ total: chat, notices: 0, chat, dropbox: 0 });

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * Answers are given in the order of the fetches: each call of answer resolves the oldest one still
 * open. The session check compares objects, so signIn with a new object makes the former account
 * outdated.
 */
function setUp() {
  let signedIn: FinancialSession | null = account('ada');
  const shown: number[] = [];
  const answers: ((chat: unknown) => void)[] = [];
  const fetchBadges = jest.fn(
    (_account: FinancialSession, _unread?: number) =>
      new Promise<never>((resolve) => {
        answers.push((data) => resolve({ code: 0, message: 'ok', data } as never));
      }),
  );
  const countUnreadMessages = jest.fn().mockResolvedValue(0);
  const loop = createBadgeLoop({
    session: {
      prepareFinancialSession: async () => signedIn,
      isCurrentFinancialSession: async (session) => session === signedIn,
    },
    countUnreadMessages,
    fetchBadges,
    publish: (summary) => void shown.push(summary?.chat ?? 0),
    setAppIconBadge: async () => {},
  });
  // Advancing by 0 ms lets waiting promises and due timers run without moving the clock, on which
  // the spacing tests depend.
  const settle = () => jest.advanceTimersByTimeAsync(0);
  return {
    loop,
    shown,
    fetchBadges,
    countUnreadMessages,
    settle,
    signIn(next: FinancialSession | null) {
      signedIn = next;
    },
    async answer(data: unknown) {
      answers.shift()!(data);
      await settle();
    },
  };
}

test('counts are shown once the server answers, and a broken answer leaves them standing', async () => {
  const { loop, shown, answer, settle } = setUp();
  loop.reset();
  await settle();
  await answer(badges(3));
  expect(shown).toEqual([0, 3]);
  loop.requestNow();
  await settle();
  await answer('<html>');
  expect(shown).toEqual([0, 3]);
});

// Both resets publish an empty summary, hence the two zeros. The 9 answers the fetch for the first
// account, whose run is no longer the newest, and is dropped; the 1 belongs to the second.
test('counts of the previous account never appear after a switch', async () => {
  const { loop, shown, answer, settle, signIn } = setUp();
  loop.reset();
  await settle();
  signIn(account('ben'));
  loop.reset();
  await settle();
  await answer(badges(9));
  await answer(badges(1));
  expect(shown).toEqual([0, 0, 1]);
});

// The run starts at 0 ms and the ten requests merge into one follow-up. At 1999 ms it is still
// waiting, at 2000 ms it fetches.
test('many requests during a run make one more, two seconds after its start', async () => {
  const { loop, fetchBadges, answer, settle } = setUp();
  loop.requestNow();
  await settle();
  for (let n = 0; n < 10; n += 1) loop.requestSoon();
  await answer(badges(1));
  await jest.advanceTimersByTimeAsync(1999);
  expect(fetchBadges).toHaveBeenCalledTimes(1);
  await jest.advanceTimersByTimeAsync(1);
  expect(fetchBadges).toHaveBeenCalledTimes(2);
});

test('coming back to the app does not wait for the spacing', async () => {
  const { loop, fetchBadges, answer, settle } = setUp();
  loop.requestNow();
  await settle();
  await answer(badges(1));
  // The first request sets a timer for the rest of the two seconds, the second starts at once and
  // clears it. The long wait afterwards proves that no third fetch comes.
  loop.requestSoon();
  loop.requestNow();
  await settle();
  expect(fetchBadges).toHaveBeenCalledTimes(2);
  await jest.advanceTimersByTimeAsync(5000);
  expect(fetchBadges).toHaveBeenCalledTimes(2);
});

// A chat that fails gives an undefined count, not 0. The later zeros both come from the reset: one
// at its start, one when no account is found.
test('without a chat the server counts; signed out nobody is asked', async () => {
  const { loop, fetchBadges, countUnreadMessages, settle, signIn, shown } = setUp();
  countUnreadMessages.mockRejectedValueOnce(new Error('chat is down'));
  loop.requestNow();
  await settle();
  expect(fetchBadges).toHaveBeenLastCalledWith(account('ada'), undefined);
  signIn(null);
  loop.reset();
  await settle();
  expect(fetchBadges).toHaveBeenCalledTimes(1);
  expect(shown).toEqual([0, 0]);
});
