/*
 * Drives a gift watch on fake timers with a scripted getGift, and checks its rhythm by counting
 * requests. Each test sets what the server answers, lets a number of 3-second pauses go by, then
 * compares the count or the snapshot. The counts add up through a test, so a changed pause or
 * limit shifts the later numbers too.
 */
import { apiError } from '@/services/api/apiError';
import type { ChatGiftRecord } from '@/services/api/types';
import { createTestSession } from '@/session/session.testing';

import { createGiftWatch } from './createGiftWatch';

/**
 * The amount has to be filled in: load takes a record without one for unverified.
 */
const answer = (status: ChatGiftRecord['status']) => ({
  code: 0,
  message: '',
  data: { status, amountCents: '100' } as ChatGiftRecord,
});

async function setUp() {
  jest.useFakeTimers();
  const session = createTestSession();
  await session.signInAs('ada');
  const getGift = jest.fn();
  const watch = createGiftWatch('gift', { runs: session.createRuns(), getGift });
  const pass = (pauses: number) => jest.advanceTimersByTimeAsync(pauses * 3000 + 1);
  return { watch, getGift, pass };
}

afterEach(() => jest.useRealTimers());

const counted = ({ mock }: jest.Mock) => mock.calls.length;

test('while nobody answers, the gift stays as it was last known; a refusal counts at once', async () => {
  const { watch, getGift, pass } = await setUp();
  getGift.mockRejectedValue(new Error('offline'));
  watch.start();
  await pass(3);
  // One request at 0 s, then the three quick looks at 3, 6 and 9 s.
  expect(counted(getGift)).toBe(4);
  await pass(20); // a minute
  // Now the pause is 10 s: requests at 19, 29, 39, 49, 59 and 69 s.
  expect(counted(getGift)).toBe(4 + 6);
  expect(watch.getSnapshot()).toEqual({ phase: 'loading' });

  getGift.mockResolvedValue(answer('PENDING'));
  await pass(10);
  getGift.mockRejectedValue(apiError('Down', undefined, 503));
  await pass(50);
  expect(watch.getSnapshot()).toMatchObject({ gift: { status: 'PENDING' } });

  getGift.mockResolvedValue({ code: 404, message: '', data: null });
  await pass(10);
  expect(watch.getSnapshot()).toEqual({ phase: 'unverified' });
  const before = counted(getGift);
  await pass(50);
  expect(counted(getGift)).toBe(before);
});

test('a gift is followed to its end, and closely while the server works on it', async () => {
  const { watch, getGift, pass } = await setUp();
  getGift.mockResolvedValue(answer('APPROVING'));
  const stop = watch.start();
  await pass(2);
  expect(counted(getGift)).toBe(3);
  getGift.mockResolvedValue(answer('PENDING'));
  await pass(1);
  await pass(20); // a minute: the other side may have accepted it
  // PENDING without a claim is looked at every 30 s, so a minute adds two.
  expect(counted(getGift)).toBe(4 + 2);

  watch.followClaim();
  expect(watch.getSnapshot()).toMatchObject({ isBeingClaimed: true });
  await watch.load();
  await pass(40);
  // followClaim has put looks back to 0: load asks once, then 40 quick looks follow.
  expect(counted(getGift)).toBe(6 + 1 + 40);
  await pass(10);
  expect(counted(getGift)).toBe(47 + 1);
  expect(watch.getSnapshot()).toMatchObject({ isBeingClaimed: true });

  getGift.mockResolvedValue(answer('CLAIMED'));
  await pass(50);
  expect(counted(getGift)).toBe(48 + 1);
  expect(watch.getSnapshot()).toMatchObject({
    gift: { status: 'CLAIMED' },
    isBeingClaimed: false,
  });

  // APPROVING makes load set a new timer, which stop has to clear.
  getGift.mockResolvedValue(answer('APPROVING'));
  await watch.load();
  stop();
  await pass(50);
  expect(counted(getGift)).toBe(50);
});
