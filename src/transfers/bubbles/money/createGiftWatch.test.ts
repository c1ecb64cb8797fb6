import type { ChatGiftRecord } from '@/services/api/types';
import { createTestSession } from '@/session/session.testing';

import { createGiftWatch } from './createGiftWatch';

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

test('a failed load is tried again three times; a refusal counts at once', async () => {
  const { watch, getGift, pass } = await setUp();
  getGift.mockRejectedValue(new Error('offline'));
  watch.start();
  await pass(2);
  expect(watch.getSnapshot()).toEqual({ phase: 'loading' });
  await pass(50);
  expect(watch.getSnapshot()).toEqual({ phase: 'unverified' });
  expect(getGift).toHaveBeenCalledTimes(4);

  getGift.mockResolvedValue({ code: 404, message: '', data: null });
  await watch.load();
  await pass(50);
  expect(watch.getSnapshot()).toEqual({ phase: 'unverified' });
  expect(getGift).toHaveBeenCalledTimes(5);
});

test('a gift is followed only while the server works on it, and not for ever', async () => {
  const { watch, getGift, pass } = await setUp();
  getGift.mockResolvedValue(answer('APPROVING'));
  const stop = watch.start();
  await pass(2);
  getGift.mockResolvedValue(answer('PENDING'));
  await pass(50);
  expect(getGift).toHaveBeenCalledTimes(4);

  watch.followClaim();
  expect(watch.getSnapshot()).toMatchObject({ isBeingClaimed: true });
  await watch.load();
  await pass(50);
  expect(getGift).toHaveBeenCalledTimes(4 + 1 + 40);
  expect(watch.getSnapshot()).toMatchObject({ isBeingClaimed: true });

  watch.followClaim();
  await watch.load();
  getGift.mockResolvedValue(answer('CLAIMED'));
  await pass(50);
  expect(getGift).toHaveBeenCalledTimes(45 + 2);
  expect(watch.getSnapshot()).toMatchObject({
    gift: { status: 'CLAIMED' },
    isBeingClaimed: false,
  });

  getGift.mockResolvedValue(answer('APPROVING'));
  await watch.load();
  stop();
  await pass(50);
  expect(getGift).toHaveBeenCalledTimes(48);
});
