/*
 * Checks which transactions count as received money and how the watch announces them over time.
 * Fake timers drive the polling, and setUp joins a watch to a small server object that each test
 * changes between looks. Announced amounts are gathered in a list, and since payment uses the id
 * as the amount, the expected lists read as ids.
 */
import type { WalletTransaction } from '@/services/api/types';

import { createIncomingWatch, isConfirmedIncoming } from './createIncomingWatch';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * The async form also lets promises settle between timers. Each look awaits its fetch before it
 * sets the next timer, so a plain advance would stall after one look.
 */
const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);

const payment = (id: string, more: Partial<WalletTransaction> = {}) =>
  ({
    id,
    status: 'confirmed',
    direction: 'in',
    toAddress: '0xMINE',
    fromAddress: '0xhers',
    amount: id,
    createdAt: '2026-01-01T00:00:00.000Z',
    token: { name: 'Coffee' },
    ...more,
  }) as WalletTransaction;

// The wallet is "0xmine" while the payments say "0xMINE" or "0xMine", so the first and sixth rows
// also show that letter case doesn't matter.
test.each([
  ['a confirmed one', {}, true],
  ['one without a direction', { direction: undefined }, true],
  ['a pending one', { status: 'pending' }, false],
  ['one that goes out', { direction: 'out' }, false],
  ['one to another wallet', { toAddress: '0xhers' }, false],
  ['one from the wallet itself', { fromAddress: '0xMine' }, false],
  ['one from nobody', { fromAddress: undefined }, false],
] as const)('%s', (_, more, expected) => {
  expect(isConfirmedIncoming(payment('a', more), '0xmine')).toBe(expected);
});

function setUp() {
  const server = { newest: [payment('old')], isAway: false };
  const fetchNewest = jest.fn(async () => {
    if (server.isAway) throw new Error('offline');
    return server.newest;
  });
  const watch = createIncomingWatch('0xmine', fetchNewest);
  const announced: (string | undefined)[] = [];
  watch.subscribe(() => announced.push(watch.getSnapshot()?.amount));
  return { server, fetchNewest, watch, announced };
}

test('announces what arrives after the first answer, once and one at a time', async () => {
  const { server, watch, announced } = setUp();
  // The first look fails, so the look at 3000 ms is the first answer, and "old" counts as already
  // there.
  server.isAway = true;
  watch.start();
  await pass(0);
  server.isAway = false;
  await pass(3000);
  expect(announced).toEqual([]);

  // A pending payment isn't remembered as known, which is why "slow" is still news once it is
  // confirmed.
  server.newest = [payment('slow', { status: 'pending' }), payment('old')];
  await pass(3000);
  server.newest = [payment('slow'), payment('old')];
  await pass(9000);
  expect(announced).toEqual(['slow']);
  // Two arrive in one look: the first in the list is announced, and both become known, so "one"
  // isn't announced later.
  server.newest = [payment('two'), payment('one'), payment('slow')];
  await pass(9000);
  expect(announced).toEqual(['slow', 'two']);
  watch.dismiss();
  await pass(9000);
  expect(watch.getSnapshot()).toBeNull();
});

test('tells after a pause what came meanwhile, and nothing during it', async () => {
  const { server, fetchNewest, watch, announced } = setUp();
  const stop = watch.start();
  await pass(0);
  server.newest = [payment('new'), payment('old')];
  await pass(2999);
  // A synchronous step fires the second look but leaves its promise unsettled, so stop comes
  // before the answer. That answer is dropped and no timer follows, hence two calls in all.
  jest.advanceTimersByTime(1);
  stop(); // while a question is under way
  await pass(60_000);
  expect(announced).toEqual([]);
  expect(fetchNewest).toHaveBeenCalledTimes(2);

  watch.start();
  await pass(0);
  expect(announced).toEqual(['new']);
});
