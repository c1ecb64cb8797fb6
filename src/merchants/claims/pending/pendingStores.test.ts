/*
 * Checks the stores for public claims, hand-overs and welcome gifts on one storage in memory with
 * a frozen clock. Besides saving and clearing, the tests cover the age limit, a change of the
 * server at awkward moments and a failing write. Several calls are deliberately left unawaited, so
 * that the order of the queue decides the outcome.
 */
import type { PublicClaimTarget } from '@/environment/createClaimLinks';

import { createPublicClaimStore } from './createPublicClaimStore';
import { createWelcomeGiftStore } from './createWelcomeGiftStore';
import { createTestStorage } from './storage.testing';

const DAY_MS = 86_400_000;
const CLAIM_KEY = 'tavrin.pendingPublicClaim.v1';
const GIFT_KEY = 'tavrin.pendingWelcomeGift.v1';
const idA = 'aaaaaaaa-0000-4000-8000-000000000001';
const idB = 'aaaaaaaa-0000-4000-8000-000000000002';
const claimA: PublicClaimTarget = { campaignId: idA, environment: 'production' };
const claimB: PublicClaimTarget = { campaignId: idB, environment: 'production' };
const gift = { merchantId: idA, environment: 'production' } as const;

function setUp() {
  const storage = createTestStorage();
  // Both stores work on the same items but have separate queues and keys.
  return { ...storage, ...createPublicClaimStore(storage), ...createWelcomeGiftStore(storage) };
}

// A frozen clock makes `savedAt` predictable and lets the age limits be tested to the millisecond.
beforeEach(() => jest.useFakeTimers({ now: 1_800_000_000_000 }));
afterEach(() => jest.useRealTimers());

describe('a public claim', () => {
  test('waits until exactly it is cleared', async () => {
    const store = setUp();
    expect(await store.rememberPublicClaim(claimA, true)).toBe(true);
    // The whole text is compared, so a renamed, added or reordered field fails here. Records
    // already on phones have to stay readable.
    expect(store.items.get(CLAIM_KEY)).toBe(
      `{"campaignId":"${idA}","environment":"production","savedAt":1800000000000,"autoClaim":true}`,
    );
    expect(await store.takePendingPublicClaim()).toEqual(claimA);
    // Ids are compared letter by letter, so the same id in capitals doesn't clear the claim.
    const inCapitals = { ...claimA, campaignId: idA.toUpperCase() };
    expect(await store.clearPendingPublicClaim(inCapitals)).toBe(false);
    expect(await store.takePendingPublicClaim()).toEqual(claimA);
    expect(await store.clearPendingPublicClaim(claimA)).toEqual({ autoClaim: true });
    expect(await store.takePendingPublicClaim()).toBeNull();
  });

  test('gives way to the next one, flag and all', async () => {
    const store = setUp();
    // Neither save is awaited. The queue keeps the order of the calls, so the second one wins and
    // no flag of the first is left.
    void store.rememberPublicClaim(claimA, true);
    void store.rememberPublicClaim(claimB);
    expect(await store.takePendingPublicClaim()).toEqual(claimB);
    expect(store.items.get(CLAIM_KEY)).not.toContain('autoClaim');
    expect(await store.clearPendingPublicClaim(claimB)).toEqual({ autoClaim: false });
  });

  // The ages sit right at the edges: exactly one day is no longer below the limit, and one
  // millisecond ahead gives an age of -1. An undefined time vanishes from the JSON text
  // altogether.
  test.each([
    ['a day old', { savedAt: 1_800_000_000_000 - DAY_MS }],
    ['from the future', { savedAt: 1_800_000_000_001 }],
    ['without a time', { savedAt: undefined }],
    ['of another server', { environment: 'staging' }],
    ['without an id', { campaignId: 'x' }],
  ])('%s counts as none, and stays', async (_, changes) => {
    const store = setUp();
    const text = JSON.stringify({ ...claimA, savedAt: 1_800_000_000_000, ...changes });
    store.items.set(CLAIM_KEY, text);
    expect(await store.takePendingPublicClaim()).toBeNull();
    expect(await store.clearPendingPublicClaim(claimA)).toBe(false);
    // Refusing a record doesn't delete it; the text stays until it is overwritten or the server
    // changes.
    expect(store.items.get(CLAIM_KEY)).toBe(text);
  });

  test('of another server is not saved', async () => {
    const store = setUp();
    expect(await store.rememberPublicClaim({ ...claimA, environment: 'staging' })).toBe(false);
    expect(store.items.size).toBe(0);
  });
});

test('a change of the server ends what was asked for before it', async () => {
  const store = setUp();
  await store.rememberPublicClaim(claimA);
  await store.rememberWelcomeGift(gift);
  await store.rememberAppClipPublicClaim(claimA, 'h', Date.now());

  // This read hangs and holds up the queue, so the save of `claimB` is still waiting when the
  // server changes.
  const slowItem = Promise.withResolvers<null>();
  jest.spyOn(store.plainStore, 'getItem').mockReturnValueOnce(slowItem.promise);
  void store.takePendingPublicClaim();
  const remembered = store.rememberPublicClaim(claimB);
  await store.moveToStaging();
  // Now the queue goes on: the held read ends, the save finds that its server is gone, and the
  // removal follows.
  slowItem.resolve(null);

  expect(await remembered).toBe(false);
  expect(await store.takePendingPublicClaim()).toBeNull();
  expect(await store.takeWelcomeGift()).toBeNull();
  expect(store.items.has(CLAIM_KEY) || store.items.has(GIFT_KEY)).toBe(false);
  // The hand-over isn't removed by the change. It names production while the device is at staging,
  // and so it is refused.
  expect(await store.takePendingAppClipClaim('ada')).toBeNull();
});

test('a change of the server while a claim is written takes it away again', async () => {
  const store = setUp();
  // The server changes after the text is stored but before the write returns, which is the moment
  // that the check after the write is for.
  jest.spyOn(store.plainStore, 'setItem').mockImplementationOnce(async (key, value) => {
    store.items.set(key, value);
    await store.moveToStaging();
  });
  expect(await store.rememberPublicClaim(claimA)).toBe(false);
  // Taking waits its turn behind the queued removal, so the store can be inspected afterwards.
  await store.takePendingPublicClaim();
  expect(store.items.size).toBe(0);
});

test('a failed write is told to its caller and stops nobody else', async () => {
  const store = setUp();
  jest.spyOn(store.plainStore, 'setItem').mockRejectedValueOnce(new Error('full'));
  // Both saves are queued before the first one fails. The second must still run, and the error
  // must reach the first caller alone.
  const failed = store.rememberPublicClaim(claimA);
  const next = store.rememberPublicClaim(claimB);
  await expect(failed).rejects.toThrow('full');
  expect(await next).toBe(true);
});

test('a welcome gift waits until exactly it is cleared', async () => {
  const store = setUp();
  // A gift of the other server isn't saved at all, so there is none to take.
  await store.rememberWelcomeGift({ ...gift, environment: 'staging' });
  expect(await store.takeWelcomeGift()).toBeNull();
  await store.rememberWelcomeGift(gift);
  // Clearing another merchant's gift must leave this one in place.
  await store.clearWelcomeGift({ ...gift, merchantId: idB });
  expect(await store.takeWelcomeGift()).toEqual(gift);
  await store.clearWelcomeGift(gift);
  expect(store.items.size).toBe(0);
});

describe('a hand-over', () => {
  test('belongs to the first account that opens it, until it has ended', async () => {
    const store = setUp();
    await store.rememberAppClipPublicClaim(claimA, 'h', Date.now());
    // Binding with the wrong claim must not tie the record to the account; the next line could
    // still bind it for anybody.
    expect(await store.bindAppClipClaim(claimB, 'ada')).toBeNull();
    expect(await store.bindAppClipClaim(claimA, 'ada')).toBe('h');
    expect(await store.bindAppClipClaim(claimA, 'ben')).toBeNull();
    expect(await store.takePendingAppClipClaim('ben')).toBeNull();
    // Finishing under another account changes nothing, so the hand-over is still open for its
    // owner.
    await store.finishAppClipClaim('h', 'ben');
    expect(await store.takePendingAppClipClaim('ada')).toMatchObject({ id: 'h', ownerId: 'ada' });
    await store.finishAppClipClaim('h', 'ada');
    expect(await store.takePendingAppClipClaim('ada')).toBeNull();
  });

  test('gives way only to a newer one', async () => {
    const store = setUp();
    const takeId = async () => (await store.takePendingAppClipClaim('ada'))?.id;
    const now = Date.now();
    // The first is five milliseconds old. One of equal age loses, NaN is no valid time, and one
    // that is four milliseconds old is later and wins.
    await store.rememberAppClipPublicClaim(claimA, 'first', now - 5);
    await store.rememberAppClipPublicClaim(claimB, 'same time', now - 5);
    await store.rememberAppClipPublicClaim(claimB, 'no time', NaN);
    expect(await takeId()).toBe('first');
    await store.rememberAppClipPublicClaim(claimB, 'newer', now - 4);
    expect(await takeId()).toBe('newer');
  });
});
