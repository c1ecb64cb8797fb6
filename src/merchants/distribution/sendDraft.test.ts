/*
 * Runs sendDraft against a device in memory and a pretend server, to pin down when a draft stays
 * stored and when it goes. A test gets its own world from setUp, turns its switches to make the
 * server refuse, fail or wait, and then looks at the records and the distributed keys. The guard
 * in sendDraft belongs to the module and outlives a test, so every send has to settle before its
 * test ends.
 */
import { apiError } from '@/services/api/apiError';

import { createDistributionRecords } from './createDistributionRecords';
import type { DistributionDraft } from './distributionDraft';
import { sendDraft } from './sendDraft';

const address = (digit: string) => `0x${digit.repeat(40)}`;
const draft = (idempotencyKey: string): DistributionDraft => ({
  recipient: { walletAddress: address('a'), nickname: 'Ada' },
  tokenAddress: address('e'),
  targetAddress: address('a'),
  amount: '5',
  idempotencyKey,
});

/** A device, and a server that distributes once for each key. */
function setUp() {
  // Shared by all records made in one set-up, so a new page finds what an earlier one has stored.
  const items = new Map<string, string>();
  const place = { baseUrl: 'https://api.example', userId: 'mia', contextId: 'merchant:1' };
  const storage = {
    getItem: async (key: string) => items.get(key) ?? null,
    setItem: async (key: string, text: string) => void items.set(key, text),
    removeItem: async (key: string) => void items.delete(key),
  };
  const records = createDistributionRecords(storage, place);
  // Read anew during each send, so a test can change these between two sends or even while one is
  // waiting.
  const world = {
    distributed: new Set<string>(),
    /** Fails, or lets the answer wait. */
    onWayBack: async () => {},
    refusal: 0,
    isWatching: true,
  };

  const send = (reviewed: DistributionDraft) =>
    sendDraft(reviewed, {
      // A page of its own, as after a restart of the app.
      records: createDistributionRecords(storage, place),
      async distribute({ idempotencyKey }) {
        // A key that went through earlier gets its answer even while a refusal is set; 0 means
        // that nothing is refused.
        if (world.refusal && !world.distributed.has(idempotencyKey)) {
          throw apiError('No', undefined, world.refusal);
        }
        // Noted before the way back, so an answer that gets lost still leaves the distribution
        // done. The set keeps a repeated key once.
        world.distributed.add(idempotencyKey);
        await world.onWayBack();
        return { operationId: `operation ${idempotencyKey}`, status: 'QUEUED' };
      },
      isCurrent: async () => world.isWatching,
    });
  return { items, records, world, send };
}

const lose = () => Promise.reject(new Error('No connection'));
const pending = { code: 'DISTRIBUTION_PENDING' };

test('a draft whose answer gets lost stays, and nothing else is sent until it has one', async () => {
  const { records, world, send } = setUp();
  world.onWayBack = lose;
  await expect(send(draft('one'))).rejects.toThrow('No connection');
  await expect(send(draft('two'))).rejects.toMatchObject(pending);
  expect(await records.readDraft()).toEqual(draft('one'));

  world.onWayBack = async () => {};
  // Comes from the storage with its old key, so the server answers for the distribution it has
  // already made, and the set still holds one entry.
  const restored = (await records.readDraft())!;
  expect(await send(restored)).toEqual({ operationId: 'operation one', status: 'QUEUED' });
  expect([...world.distributed]).toEqual(['one']);
  expect(await records.readDraft()).toBeNull();
  expect(await records.readRecent()).toEqual([draft('one').recipient]);
});

test.each([400, 401, 403, 404, 422, 429])(
  'a first attempt that is refused with %s leaves nothing behind, a later one everything',
  async (status) => {
    const { records, world, send } = setUp();
    world.refusal = status;
    await expect(send(draft('one'))).rejects.toMatchObject({ status });
    expect(await records.readDraft()).toBeNull();

    // Stored beforehand, the draft makes the next send a repeat: a refusal now says nothing about
    // the earlier attempt, so the draft has to stay.
    await records.storeDraft(draft('one'));
    await expect(send(draft('one'))).rejects.toMatchObject({ status });
    expect(await records.holds(draft('one'))).toBe(true);
  },
);

test.each([409, 500, 503])('a first attempt answered with %s may have worked', async (status) => {
  const { records, world, send } = setUp();
  world.refusal = status;
  await expect(send(draft('one'))).rejects.toMatchObject({ status });
  expect(await records.holds(draft('one'))).toBe(true);
});

test('two pages never send at the same time', async () => {
  const { world, send } = setUp();
  const { promise, resolve } = Promise.withResolvers<void>();
  world.onWayBack = () => promise;
  // Not awaited on purpose. The call enters the guard before its first await, so the second one is
  // turned away there, although its key is the same and would pass the comparison with the stored
  // draft.
  const first = send(draft('one'));
  await expect(send(draft('one'))).rejects.toMatchObject(pending);
  resolve();
  await expect(first).resolves.toMatchObject({ operationId: 'operation one' });
});

test('a page that is left sends nothing more, and keeps what it may have sent', async () => {
  const { records, world, send } = setUp();
  // The first check comes after storing and before sending, so the result is null with nothing
  // distributed.
  world.isWatching = false;
  expect(await send(draft('one'))).toBeNull();
  expect(world.distributed.size).toBe(0);

  world.isWatching = true;
  // Leaves the page while the answer is on its way: the server has distributed, but the second
  // check ends the send before the draft is removed.
  world.onWayBack = async () => void (world.isWatching = false);
  expect(await send(draft('one'))).toBeNull();
  expect(await records.holds(draft('one'))).toBe(true);
});

test('a stored draft that can’t be read stops everything, and stays', async () => {
  const { items, records, world, send } = setUp();
  await records.storeDraft(draft('one'));
  const [key] = [...items.keys()];
  expect(key).toBe('merchant-distribution:https://api.example:mia:merchant:1');
  // The closing brace is missing, so the text can't be parsed. Sending and removing must both fail
  // then, as neither can tell whose draft it is.
  items.set(key!, '{"idempotencyKey":"one"');
  await expect(send(draft('two'))).rejects.toThrow();
  await expect(records.removeDraft(draft('one'))).rejects.toThrow();
  expect(items.get(key!)).toBe('{"idempotencyKey":"one"');
  expect(world.distributed.size).toBe(0);
});
