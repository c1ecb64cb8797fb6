/*
 * Checks that a purchase is made once and its fate told rightly when answers get lost, the phone
 * sleeps or pages are left. Each test calls setUp for a world of its own, then replaces onRequest
 * or onWrite to set how the server or the storage behaves. Pages opened from one setUp share its
 * storage and history, which is how a later page learns of an earlier purchase. Time is faked, so
 * polls and late arrivals happen only as pass moves the clock.
 */
import { apiError } from '@/services/api/apiError';
import { CHAIN_TIMEOUT_MS } from '@/services/api/createApiClient';
import type { ApiEnvelope, WalletTransaction } from '@/services/api/types';
import { createTestSession } from '@/session/session.testing';

import { createDiscountPurchase } from './createDiscountPurchase';

const TOKEN = '0xtoken';
const purchase = { amount: '5', period: { lockDays: 30, discountPercent: 5 }, price: '4.75' };

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(console, 'error').mockImplementation();
});
afterEach(() => jest.useRealTimers());

/**
 * The async form lets promises run between timers, so that one poll's answer is handled before the
 * next timer fires.
 */
const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);

/** Ada, her phone's storage, and a server that buys whatever reaches it. */
async function setUp() {
  const session = createTestSession();
  await session.signInAs('ada');
  const stored = new Map<string, string>();
  const history: WalletTransaction[] = [];
  const answer = async <T>(data: T): Promise<ApiEnvelope<T>> => ({ code: 0, message: '', data });
  // Its functions are looked up at each call, so a test can change the behaviour even of pages
  // that are already open.
  const world = {
    requests: 0,
    onWrite: async () => {},
    // Puts the newest row first, the order findPurchase relies on. The default "5.00" is the
    // purchase's "5" written otherwise, so they match only by value.
    arrive: (amount = '5.00') =>
      void history.unshift({
        id: `row ${history.length}`,
        status: 'confirmed',
        amount,
        businessAction: 'ISSUANCE',
        direction: 'in',
        token: { contractAddress: TOKEN },
      } as WalletTransaction),
    onRequest: async () => world.arrive(),
  };

  function openPage() {
    const page = createDiscountPurchase(TOKEN, {
      questions: session.createFinancialRuns(),
      purchases: session.createFinancialRuns(),
      storage: {
        getItem: async (key) => stored.get(key) ?? null,
        async setItem(key, value) {
          stored.set(key, value);
          await world.onWrite();
        },
        removeItem: async (key) => void stored.delete(key),
      },
      server: {
        getUserTransactions: ({ page: number = 1, pageSize = 20 } = {}) =>
          answer({
            items: history.slice((number - 1) * pageSize, number * pageSize),
            total: history.length,
          }),
        getAsyncOperation: () => Promise.reject(new Error('There is none')),
        async discountPurchase() {
          // Counted before onRequest can fail, so a request whose answer is lost counts too.
          world.requests += 1;
          await world.onRequest();
          return answer({});
        },
      },
    });
    return { ...page, leave: page.start(), shown: page.getSnapshot };
  }
  return { world, openPage };
}

const loseConnection = () => Promise.reject(new Error('No connection'));

test('a request that arrives after its connection broke buys once, whatever page asks again', async () => {
  const { world, openPage } = await setUp();
  // Only the amounts 30 to 11 fit on the first page of 20 and become known ids. The old 5 is not
  // among them, so the search has to stop at a known row before it gets there, or it would take
  // that 5 for the purchase.
  for (let number = 1; number <= 30; number += 1) world.arrive(String(number)); // 5 once among them
  world.onRequest = () => {
    setTimeout(world.arrive, CHAIN_TIMEOUT_MS - 5000);
    return loseConnection();
  };
  const first = openPage();
  await first.buy(purchase);
  expect(first.shown()).toEqual({ step: 'settling', outcome: { kind: 'unknown' } });
  await pass(60_000);
  await first.buy(purchase);
  first.leave();

  const second = openPage();
  await second.buy(purchase); // before it has looked for earlier ones
  await pass(50_000);
  await second.buy(purchase);
  expect(second.shown()).toEqual({ step: 'settling', outcome: { kind: 'unknown' } });
  for (let number = 1; number <= 30; number += 1) world.arrive('1'); // the wallet is busy
  await pass(10_000);
  expect(second.shown()).toMatchObject({ step: 'ready', outcome: { kind: 'bought', purchase } });
  expect(world.requests).toBe(1);

  world.onRequest = async () => world.arrive();
  await second.buy(purchase);
  expect(world.requests).toBe(2);
});

test('one that never arrived can be made again once it can no longer be on its way', async () => {
  const { world, openPage } = await setUp();
  world.onRequest = loseConnection;
  const page = openPage();
  await page.buy(purchase);
  // At exactly the timeout the request may still arrive: only a greater age counts as refused,
  // which a poll in the next 4 seconds finds.
  await pass(CHAIN_TIMEOUT_MS);
  expect(page.shown().step).toBe('settling');
  await pass(4000);
  expect(page.shown()).toEqual({ step: 'ready', outcome: { kind: 'refused' } });
  world.onRequest = async () => world.arrive();
  await page.buy(purchase);
  expect(page.shown().outcome?.kind).toBe('bought');
});

test('one that left late, after the phone has slept, counts from then on', async () => {
  const { world, openPage } = await setUp();
  const page = openPage();
  world.onWrite = () => {
    // Only the first write is slow. As it takes longer than SLEEP_MS, the record is written again
    // with a new time, and that write passes at once.
    world.onWrite = async () => {};
    return new Promise((wake) => setTimeout(wake, CHAIN_TIMEOUT_MS));
  };
  world.onRequest = () => {
    setTimeout(world.arrive, 60_000);
    return loseConnection();
  };
  void page.buy(purchase);
  // The request left 30 seconds ago and arrives after 60. Counted from the first write, the
  // timeout would be over by now, and the purchase would be denied although it is still to come.
  await pass(CHAIN_TIMEOUT_MS + 30_000);
  await page.buy(purchase);
  expect(page.shown()).toEqual({ step: 'settling', outcome: { kind: 'unknown' } });
  await pass(60_000);
  expect(page.shown().outcome?.kind).toBe('bought');
  expect(world.requests).toBe(1);
});

test('a refused one can be made again at once, also by another page', async () => {
  const { world, openPage } = await setUp();
  world.onRequest = () => Promise.reject(apiError('Too little', undefined, 400));
  const page = openPage();
  await page.buy(purchase);
  expect(page.shown()).toEqual({
    step: 'ready',
    outcome: { kind: 'refused', message: 'Too little' },
  });
  page.leave();
  const next = openPage();
  await next.buy(purchase);
  expect(world.requests).toBe(2);
});

test('whoever leaves before the answer finds the purchase on the next page', async () => {
  const { world, openPage } = await setUp();
  const gate = Promise.withResolvers<void>();
  world.onRequest = async () => {
    await gate.promise;
    world.arrive();
  };
  const page = openPage();
  void page.buy(purchase);
  // Lets the request leave before the page does. Its answer then reaches nobody, so the record
  // stays for the next page to follow.
  await pass(100);
  page.leave();
  gate.resolve();
  await pass(100);
  const next = openPage();
  await pass(100);
  expect(next.shown()).toMatchObject({ outcome: { kind: 'bought', purchase } });
  expect(world.requests).toBe(1);
});
