/*
 * Checks that equal payments share one order for as long as nobody has heard what became of it. A
 * fake server and a store in memory outlive restart, which only puts a new instance over them, as
 * a stopped app would. Each payment takes two steps: begin at the press, then the function that it
 * gives, called with the question whether the payment is still wanted. The tests change how the
 * server answers between payments and read created and charged to tell a repeated order from a new
 * one.
 */
import { apiError } from '@/services/api/apiError';

import { testCafe, testSessionOf } from '../../payments.testing';
import { createMerchantOrders } from './createMerchantOrders';

const payment = {
  merchantId: testCafe.merchantId,
  tokenAddress: testCafe.tokenAddress,
  amount: '12.50',
  targetWalletAddress: testCafe.walletAddress,
  contextId: 'personal',
};
const always = () => true;
const ok = <T>(data: T) => ({ code: 0, message: 'ok', data });

/** A server that charges each order once. `answer` decides what the app hears of a payment. */
function setUp() {
  // A second payment of 'order 1' leaves one entry here, as the server charges an order once. A
  // second entry means that another order was paid.
  const charged = new Set<string>();
  const created: string[] = [];
  const server: { answer: () => Promise<void>; refusal?: Error; bend?: () => unknown } = {
    answer: async () => {},
  };
  const stored = new Map<string, string>();
  const storage = {
    getItem: async (key: string) => stored.get(key) ?? null,
    setItem: async (key: string, value: string) => void stored.set(key, value),
    removeItem: async (key: string) => void stored.delete(key),
    getAllKeys: async () => [...stored.keys()],
  };
  const startApp = () =>
    createMerchantOrders({
      storage,
      createConsumerOrder: async () => {
        const id = `order ${created.length + 1}`;
        created.push(id);
        return ok({ id } as never);
      },
      consumerPayOrder: async (id) => {
        // The order of these steps matters: a refusal comes before the charge, while an answer
        // that rejects comes after it and so stands for money that moved unheard.
        if (server.refusal) throw server.refusal;
        charged.add(id);
        await server.answer();
        return ok((server.bend?.() ?? { operationId: `operation of ${id}` }) as never);
      },
    });
  // begin and findDoubt read this at each call, so they reach the new instance after a restart. A
  // function that begin gave before still belongs to the old one.
  let orders = startApp();
  const begin = (name: 'alice' | 'bob' = 'alice', change = {}) =>
    orders.begin(testSessionOf(name), { ...payment, ...change });
  const restart = () => (orders = startApp());
  const findDoubt = (change = {}) =>
    orders.findDoubtAbout(testSessionOf('alice'), { ...payment, ...change });
  return { begin, findDoubt, restart, storage, stored, server, charged, created };
}

test('a payment that nobody has heard of is gone on with', async () => {
  const { begin, findDoubt, server, charged, created } = setUp();
  server.answer = () => Promise.reject(new Error('We lost the network'));
  await expect(begin()(always)).rejects.toMatchObject({ code: 'ACCEPTANCE_UNCERTAIN' });
  expect(await findDoubt()).not.toBeNull();
  // Texts are searched with their quotes: "2.50" isn't found in a key that holds "12.50", though
  // the bare digits would be.
  expect(await findDoubt({ amount: '2.50' })).toBeNull();
  server.answer = async () => {};
  await expect(begin()(always)).resolves.toMatchObject({
    operationId: 'operation of order 1',
  });
  expect([...charged]).toEqual(['order 1']);
  expect(await findDoubt()).toBeNull();

  await begin()(always); // heard of: the next one is a payment of its own
  expect(created).toHaveLength(2);
});

test('whoever knows of a payment in doubt is asked no more, and a repetition pays the same order', async () => {
  const { begin, findDoubt, restart, server, charged, created } = setUp();
  // A doubt counts as known when it equals seenDoubt, so the times are fixed: the first try is at
  // 1_000_000 and the next at 1_001_000, which can't be mistaken for each other.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(1_000_000);
  server.answer = () => Promise.reject(new Error('We lost the network'));
  await expect(begin()(always)).rejects.toThrow();
  const doubt = await findDoubt();
  await doubt!.markSeen();
  restart();
  expect(await findDoubt()).toBeNull();

  clock.mockReturnValue(1_001_000);
  await expect(begin()(always)).rejects.toThrow();
  expect(created).toHaveLength(1);
  const later = await findDoubt();
  expect(later).not.toBeNull(); // that this one got no answer is news
  server.answer = async () => {};
  await begin()(always);
  // markSeen finds no order with this doubt and writes nothing. If it put the order back, the next
  // payment would pay order 1 again.
  await later!.markSeen(); // too late: heard of, the order is gone for good
  await begin()(always);
  expect([...charged]).toEqual(['order 1', 'order 2']);
  clock.mockRestore();
});

test.each([[{}], [[]], ['done'], [{ operationId: null, txHash: null }]])(
  'an answer that names no payment (%j) proves none, and the same order is paid again',
  async (answer) => {
    const { begin, server, charged } = setUp();
    server.bend = () => answer;
    await expect(begin()(always)).rejects.toMatchObject({ code: 'ACCEPTANCE_UNCERTAIN' });
    // One name is enough: a txHash proves the payment without an operationId.
    server.bend = () => ({ txHash: '0x1' });
    await expect(begin()(always)).resolves.toMatchObject({ txHash: '0x1' });
    expect([...charged]).toEqual(['order 1']);
  },
);

/** What a server says that doesn't look at the order. */
const refusals = [
  ['too many requests', apiError('', undefined, 429)],
  ['a forbidden request', apiError('PAYMENT_AUTH_REQUIRED', 'PAYMENT_AUTH_REQUIRED', 403)],
  ['a token that has run out', apiError('Session expired', undefined, 401)],
] as const;

test.each(refusals)('%s after a lost answer leads to no second payment', async (_, refusal) => {
  const { begin, restart, server, charged } = setUp();
  server.answer = () => Promise.reject(new Error('We lost the network'));
  await expect(begin()(always)).rejects.toMatchObject({ code: 'ACCEPTANCE_UNCERTAIN' });
  // Order 1 is charged already. This error says nothing about that, so the doubt of the first try
  // has to survive it.
  server.refusal = refusal;
  await expect(begin()(always)).rejects.toMatchObject({ code: 'ACCEPTANCE_UNCERTAIN' });
  // The new instance knows of the doubt only from the storage.
  restart();
  await expect(begin()(always)).rejects.toMatchObject({ code: 'ACCEPTANCE_UNCERTAIN' });
  server.refusal = undefined;
  server.answer = async () => {};
  await expect(begin()(always)).resolves.toMatchObject({ operationId: 'operation of order 1' });
  expect([...charged]).toEqual(['order 1']);
});

test('who confirms while an equal payment is on its way joins it, however late they prove it', async () => {
  const { begin, server, charged } = setUp();
  const answer = Promise.withResolvers<void>();
  server.answer = () => answer.promise;
  const first = begin()(always);
  // begin notes the payment under way now. When second runs, that payment has ended and its order
  // may be forgotten, so without the note it would create order 2.
  const second = begin(); // waits for the PIN
  answer.resolve();
  await first;
  await second(always);
  expect([...charged]).toEqual(['order 1']);
});

test('a payment outlives the app, and a page that was left before the answer', async () => {
  const { begin, restart, server, charged, created } = setUp();
  server.answer = () => new Promise(() => {});
  void begin()(always);
  // The timer fires after all the pending promise steps, so order 1 is created, kept and charged
  // before the restart.
  await new Promise((resolve) => setTimeout(resolve));
  restart();
  server.answer = async () => {};
  let isOpen = true;
  const paying = begin()(() => isOpen);
  // Still in time, since paying waits for the storage before it asks the server. The page is open
  // when asked before the request and closed when asked after it, so the result is returned but
  // the order stays kept.
  server.answer = async () => void (isOpen = false);
  const { createdAt } = (await paying)!;
  const pressedAt = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 30 * 60_000);
  expect(await begin()(always)).toMatchObject({ createdAt }); // nobody takes it for a new payment
  expect([...charged]).toEqual(['order 1']);
  // Order 2 needs the real time. Kept at 30 minutes from now, it would be only 31 minutes old at
  // the 61 below, and would be paid again.
  pressedAt.mockRestore();

  server.answer = () => Promise.reject(new Error('We lost the network'));
  await expect(begin()(always)).rejects.toThrow();
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 61 * 60_000);
  await expect(begin()(always)).rejects.toThrow(); // by now it is another payment
  expect(created).toHaveLength(3);
  jest.restoreAllMocks();
});

test('a refused payment is over, also for whoever has left', async () => {
  const { begin, server, created } = setUp();
  let isOpen = true;
  // A refusal forgets the order without asking whether the page is still open, so the second press
  // creates order 2.
  server.answer = async () => {
    isOpen = false;
    throw apiError('token cannot be redeemed', undefined, 400);
  };
  await expect(begin()(() => isOpen)).rejects.toThrow('token cannot be redeemed');
  await expect(begin()(always)).rejects.toThrow();
  expect(created).toHaveLength(2);
});

test('a payment that was made is told of, also when its order stays on the device', async () => {
  const { begin, storage } = setUp();
  // The running instance uses this same storage object, so its next removal fails. The error is
  // swallowed, and the payment's result doesn't wait for the removal.
  storage.removeItem = () => Promise.reject(new Error('The disk is full'));
  await expect(begin()(always)).resolves.toMatchObject({ operationId: 'operation of order 1' });
});

test('a kept order goes after its hour, whoever is paid then', async () => {
  const { begin, server, stored } = setUp();
  server.answer = () => Promise.reject(new Error('We lost the network'));
  await expect(begin()(always)).rejects.toThrow();
  expect(stored.size).toBe(1);
  server.answer = async () => {};
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 61 * 60_000);
  // Bob has no order under his key, so old ones are swept before his is created, and the sweep
  // takes no notice of the account: Alice's is 61 minutes old and goes. His own goes once he has
  // heard of it.
  await begin('bob')(always);
  jest.restoreAllMocks();
  await new Promise((resolve) => setTimeout(resolve)); // nobody waits for the storage
  expect(stored.size).toBe(0);
});

test('an order is paid only while somebody wants it, and then later', async () => {
  const { begin, charged, created } = setUp();
  // The question comes after the order is created and kept, but before the request to pay. The
  // order is then kept without a doubt, and the next press finds it.
  await expect(begin()(() => false)).resolves.toBeNull();
  expect(charged.size).toBe(0);
  await begin()(always);
  expect(created).toHaveLength(1);
});

// Each row changes one part of the key under which an order is kept. The wallet's address serves
// here merely as one that differs from the Token's.
test.each([
  ['another account', 'bob', {}],
  ['another amount', 'alice', { amount: '1.00' }],
  ['another Token', 'alice', { tokenAddress: testCafe.walletAddress }],
] as const)('%s has an order of its own', async (_, name, change) => {
  const { begin, server, created } = setUp();
  server.answer = () => Promise.reject(new Error('We lost the network'));
  await expect(begin()(always)).rejects.toThrow();
  await expect(begin(name, change)(always)).rejects.toThrow();
  expect(created).toHaveLength(2);
});
