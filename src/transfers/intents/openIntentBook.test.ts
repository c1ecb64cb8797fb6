/*
 * Runs the book of payments over a `Map` in place of the device, with portions of three so that a
 * handful of payments already fills several entries. The tests open a new book between steps,
 * which reads everything from the map again like an app started anew. They follow closed payments
 * into further entries, break each write of a save in turn, and forget an account with and without
 * its open payments.
 */
import { forgetIntents, type IntentStorage, openIntentBook } from './openIntentBook';

type Payment = { idempotencyKey: string; state: 'open' | 'closed' };

const payment = (index: number, state: Payment['state'] = 'closed'): Payment => ({
  idempotencyKey: `payment ${index}`,
  state,
});

/** A device whose writes can be broken: `breakAt` counts them, `arrives` says whether it wrote all the same. */
function setUp(before: readonly Payment[]) {
  const stored = new Map([['payments', JSON.stringify(before)]]);
  // Infinity minus one stays Infinity, so without a fault set by the test no write ever fails.
  const fault = { breakAt: Infinity, arrives: false };
  const storage: IntentStorage = {
    portion: 3,
    getItem: async (key) => stored.get(key) ?? null,
    async setItem(key, value) {
      // The counter passes zero just once: the writes before and after the broken one work as
      // usual. With `arrives`, the broken one stores its value and still throws, so the caller
      // believes it failed.
      fault.breakAt -= 1;
      if (fault.breakAt !== 0 || fault.arrives) stored.set(key, value);
      if (fault.breakAt === 0) throw new Error('The app is gone');
    },
    removeItem: async (key) => void stored.delete(key),
  };
  const format = {
    key: 'payments',
    read: JSON.parse as (text: string) => Payment[],
    write: (payments: readonly Payment[]) => JSON.stringify(payments),
    isClosed: ({ state }: Payment) => state === 'closed',
  };
  const open = () => openIntentBook(storage, format);
  const forget = (keepsOpen: boolean) => forgetIntents(storage, format, { keepsOpen });
  // How many payments each entry holds, the first entry in front, as a `Map` keeps the order in
  // which its keys were first set.
  const sizes = () => [...stored.values()].map((text) => JSON.parse(text).length);
  return { stored, fault, open, forget, sizes };
}

/**
 * An object compares without regard to order, which matters because `all()` lists those that have
 * moved on first.
 */
const statesOf = (payments: readonly Payment[]) =>
  Object.fromEntries(payments.map(({ idempotencyKey, state }) => [idempotencyKey, state]));

/**
 * Seven closed payments and one open one: two full portions of three can move on, and one closed
 * payment is left over.
 */
const many = Array.from({ length: 8 }, (_, index) =>
  payment(index, index === 1 ? 'open' : 'closed'),
);

test('a new payment has closed ones move on, and all of them are still there', async () => {
  const { open, sizes, stored } = setUp(many);
  await (await open()).save(payment(8, 'open'));
  // 0, 2 and 3 went to `payments:1`, then 4, 5 and 6 to `payments:2`. The first entry keeps the
  // open 1, the left over 7 and the new 8.
  expect(sizes()).toEqual([3, 3, 3]);
  expect(stored.get('payments')).toContain('payment 1"');
  const book = await open();
  expect(statesOf(book.all())).toEqual(statesOf([...many, payment(8, 'open')]));
  expect(book.all()).toHaveLength(9);

  // One that has moved on is tried again, and moves on a second time.
  await book.save(payment(0, 'open'));
  expect((await open()).find('payment 0')).toEqual(payment(0, 'open'));
  // Payment 0 ends up exactly as its portion has it, so the next book drops it from the first
  // entry. That leaves 1, 7 and 8 closed there, a full portion, which moves on when payment 9 is
  // saved.
  for (const index of [0, 1, 8]) await (await open()).save(payment(index));
  await (await open()).save(payment(9));
  const closed = [
    ...many.map(({ idempotencyKey }) => ({ idempotencyKey, state: 'closed' as const })),
  ];
  expect(statesOf((await open()).all())).toEqual(statesOf([...closed, payment(8), payment(9)]));
});

// Saving payment 8 takes three writes: two portions and then the first entry. Each is broken once
// before and once after it has been stored.
test.each([1, 2, 3].flatMap((breakAt) => [false, true].map((arrives) => ({ breakAt, arrives }))))(
  'an app that is stopped at write $breakAt (written: $arrives) loses no payment',
  async (fault) => {
    const device = setUp(many);
    Object.assign(device.fault, fault);
    // Only a broken third write makes the save fail. When a portion can't be written, the payments
    // stay in the first entry and the new one is saved beside them.
    const isSaved = await (await device.open()).save(payment(8, 'open')).then(
      () => true,
      () => false,
    );
    const keys = (await device.open()).all().map(({ idempotencyKey }) => idempotencyKey);
    const expected = many.map(({ idempotencyKey }) => idempotencyKey);
    expect(keys).toEqual(expect.arrayContaining(expected));
    expect(new Set(keys).size).toBe(keys.length);
    // Holds in one direction only: a third write that arrives and still throws leaves payment 8
    // stored although the save failed.
    if (isSaved) expect(keys).toContain('payment 8');
    await (await device.open()).save(payment(9, 'open'));
    // What the fault left behind is tidied by the next save. At most 1, 7, 8 and 9 remain in the
    // first entry, hence four.
    expect(device.sizes().every((size) => size <= 4)).toBe(true);
  },
);

test('a device that forgets an account keeps its open payments, until the account is closed', async () => {
  const { open, forget, stored } = setUp(many);
  await (await open()).save(payment(8, 'open'));
  await forget(true);
  // The closed 7 is gone from the first entry and so are both portions, which leaves a single
  // entry.
  expect((await open()).all()).toEqual([payment(1, 'open'), payment(8, 'open')]);
  expect(stored.size).toBe(1);
  await forget(false);
  expect(stored.size).toBe(0);
});
