/*
 * Runs a whole merchant page against a fake server and fake timers, to see how its lists, claims
 * and merchant record affect each other. Each test begins with `setUp`, which signs in, starts the
 * page, lets the first load finish and empties the log of questions. From there a test changes the
 * server's fields, holds answers back or moves the clock, and then looks at the snapshots and at
 * what was asked.
 */
import type {
  ConsumerMerchant,
  Cursor,
  MerchantAirdrop,
  MerchantFeedEntry,
} from '@/services/api/types';
import { createTestSession } from '@/session/session.testing';

import { withNews } from './createClaims';
import { createMerchantPage } from './createMerchantPage';

/**
 * Tests move the clock in steps of this length and count on a poll within each, so they depend on
 * `CLAIM_POLL_MS` being no longer than this.
 */
const POLL_MS = 2500;
/**
 * Needs its `inboxItemId`: without one, `claim` returns null and sends nothing.
 */
const cake = { id: 'cake', inboxItemId: 'item', myStatus: 'CLAIMABLE' } as MerchantAirdrop;

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

async function setUp() {
  const session = createTestSession();
  await session.signInAs('ada');
  const asked: string[] = [];
  const server = {
    airdrops: [cake],
    feed: [] as MerchantAirdrop[],
    /** Takes the place of all that, as it comes. */
    oddFeed: undefined as unknown,
    isDown: false,
    /** It takes claims, and nobody hears of it. */
    losesClaims: false,
    /** Holds back the answers to such questions. */
    held: new Map<string, Promise<void>>(),
  };
  // Logs the question at once, but reads the server's fields only after any hold is over. A held
  // answer therefore tells what the server has when it is let go, not when it was asked.
  const answer = async <T>(question: string, give: () => T): Promise<T> => {
    asked.push(question);
    await server.held.get(question);
    if (server.isDown) throw new Error('away');
    return give();
  };
  const page = createMerchantPage(session.createRuns, {
    getMerchant: () =>
      answer('merchant', () => ({ tokenBalances: [] }) as unknown as ConsumerMerchant),
    // `oddFeed` is spread last, so its `items` win even when they are undefined. While `oddFeed`
    // itself is undefined, the spread adds nothing.
    getFeed: (cursor = 'first') =>
      answer(`feed ${cursor}`, (): Cursor<MerchantFeedEntry> => ({
        items: server.feed.map((airdrop) => ({ airdrop }) as MerchantFeedEntry),
        ...(server.oddFeed as object),
      })),
    // The second page names no cursor, which makes it the end of the list.
    getAirdrops: (cursor = 'first') =>
      answer(`airdrops ${cursor}`, () =>
        cursor === 'first'
          ? { items: server.airdrops, nextCursor: 'second' }
          : { items: [{ ...cake, id: 'tea' }] },
      ),
    claimItem: (id) =>
      answer(`claim ${id}`, () => {
        if (server.losesClaims) throw new Error('lost');
      }),
  });
  const stop = page.start();
  const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);
  // Moves no time, but lets the promises of the first load run, so their questions are in the log
  // before it is emptied.
  await pass(0);
  asked.length = 0;
  return {
    page,
    server,
    asked,
    pass,
    stop,
    // `cake` has no `claimPending` of its own, so true can only come from the news the claims have
    // kept.
    isPending: () => !!withNews(page.claims.getSnapshot(), cake).claimPending,
    // Answers to this question wait until the returned function is called. That also removes the
    // entry, so later questions go straight through.
    hold(question: string) {
      const { promise, resolve } = Promise.withResolvers<void>();
      server.held.set(question, promise);
      return () => {
        server.held.delete(question);
        resolve();
      };
    },
  };
}

test.each<[string, Partial<MerchantAirdrop>]>([
  ['has arrived', { myStatus: 'CLAIMED' }],
  ['has failed', { inboxClaimStatus: 'FAILED' }],
])('follows a claim until it %s, then reads what the user holds', async (_end, end) => {
  const { page, server, asked, pass, isPending } = await setUp();
  expect(await page.claims.claim(cake)).toBeNull();
  expect(asked).toEqual(['claim item', 'feed first', 'airdrops first']);
  // The lists still show `cake` as it was before the claim. Until a page has shown a trace of the
  // claim, such an answer is passed over and the claim stays pending.
  expect(isPending()).toBe(true);

  server.airdrops = [{ ...cake, claimPending: true }];
  await pass(POLL_MS);
  expect(asked).not.toContain('merchant');
  server.airdrops = [{ ...cake, ...end }];
  await pass(POLL_MS);
  expect(isPending()).toBe(false);
  // Going from pending to not pending settles the claim once, which reads the merchant again.
  // Nothing else is pending, so the timer stops too, and the four intervals below ask nothing.
  expect(asked.filter((question) => question === 'merchant')).toHaveLength(1);

  asked.length = 0;
  await pass(4 * POLL_MS);
  expect(asked).toEqual([]);
});

test('offers a claim again after a failure, and claims one thing at a time', async () => {
  const { page, server, asked, isPending } = await setUp();
  server.isDown = true;
  const claiming = page.claims.claim(cake);
  // `sendingId` was set before the first claim began to wait, so this one returns null without
  // reaching the server.
  void page.claims.claim({ ...cake, id: 'tea', inboxItemId: 'other' });
  expect(page.claims.getSnapshot().sendingId).toBe('cake');
  expect(await claiming).toBe('unanswered');
  expect(page.claims.getSnapshot().sendingId).toBeUndefined();
  expect(isPending()).toBe(false);
  expect(asked).not.toContain('claim other');

  server.isDown = false;
  server.losesClaims = true; // and the lists still offer it
  // Above, the lists couldn't be read either, so the claim's own error was told. Here they are
  // read after the loss and show `cake` without a trace of the claim, which makes it `failed`.
  expect(await page.claims.claim(cake)).toBe('failed');
});

test.each<Partial<MerchantAirdrop>>([{ claimPending: true }, { myStatus: 'CLAIMED' }])(
  'a claim of which only the answer was lost has not failed: %j',
  async (taken) => {
    const { page, server, asked, pass } = await setUp();
    server.losesClaims = true;
    server.airdrops = [{ ...cake, ...taken }];
    expect(await page.claims.claim(cake)).toBeNull();
    await pass(0);
    // `CLAIMED` means the item has arrived, so the merchant is read again; a claim that is only
    // pending has settled nothing yet.
    expect(asked.includes('merchant')).toBe(taken.myStatus === 'CLAIMED');
  },
);

test('a page that somebody asked for arrives, however often the list is read meanwhile', async () => {
  const { page, pass, hold, isPending } = await setUp();
  await page.claims.claim(cake);
  const letGo = hold('airdrops second');
  void page.airdrops.loadMore();
  // A list that is loading skips its rereads, so these polls can't take the place of the page that
  // was asked for.
  await pass(3 * POLL_MS);
  letGo();
  await pass(0);
  expect(page.airdrops.getSnapshot().items.map(({ id }) => id)).toEqual(['cake', 'tea']);
  expect(isPending()).toBe(true);
});

test('nothing is offered again because one list has heard less of its claim than the other', async () => {
  const { page, server, pass, hold, isPending } = await setUp();
  const letGo = hold('airdrops second');
  void page.airdrops.loadMore(); // this list isn't read again until then
  await pass(0);
  server.feed = [{ ...cake, claimPending: true }];
  await page.claims.claim(cake);
  expect(page.airdrops.getSnapshot().items).toEqual([cake]);
  // The airdrops list still holds the old `cake`; the pending state comes from the feed and is
  // laid over it by `withNews`.
  expect(isPending()).toBe(true);

  server.feed = [{ ...cake, myStatus: 'CLAIMED' }];
  await pass(POLL_MS);
  expect(withNews(page.claims.getSnapshot(), cake).myStatus).toBe('CLAIMED');
  letGo();
});

test('an answer from before a claim says nothing of it', async () => {
  const { page, server, pass, hold, isPending } = await setUp();
  server.airdrops = [{ ...cake, inboxClaimStatus: 'FAILED' }];
  const letGo = hold('airdrops first');
  // This reading remembers that there was no news of `cake` when it began. The claim adds some
  // before the page arrives, so the `FAILED` in it isn't taken for the end of the new claim.
  void page.airdrops.reload();
  await pass(0);
  await page.claims.claim(cake);
  letGo();
  await pass(0);
  expect(isPending()).toBe(true);
});

test('a claim that failed is nothing to a page that was closed meanwhile', async () => {
  const { page, server, pass, hold, stop } = await setUp();
  server.losesClaims = true;
  // Keeps the claim waiting in the reread after its failure. Closing the page then cancels that
  // wait, and `claim` gives null instead of `failed`.
  const letGo = hold('feed first');
  const claiming = page.claims.claim(cake);
  await pass(0);
  stop();
  letGo();
  expect(await claiming).toBeNull();
});

test('asks for nothing once it is closed', async () => {
  const { page, asked, pass, hold, stop } = await setUp();
  const letGo = hold('claim item');
  void page.claims.claim(cake);
  await pass(0);
  stop();
  letGo();
  await pass(2 * POLL_MS);
  // The cancelled claim returns before it notes any news, so neither a reread nor the poll timer
  // starts.
  expect(asked).toEqual(['claim item']);
});

test('a failed look at a list costs nobody their place in it, and is made up for', async () => {
  const { page, server } = await setUp();
  const ids = () => page.airdrops.getSnapshot().items.map(({ id }) => id);
  await page.airdrops.loadMore();
  expect(ids()).toEqual(['cake', 'tea']);
  // Both pages are in the list and no cursor is left, so either way reads the known pages again
  // rather than adding one.
  for (const tryAgain of [page.retryLists, page.airdrops.loadMore]) {
    server.isDown = true;
    await page.reread();
    server.isDown = false;
    await tryAgain();
    expect(ids()).toEqual(['cake', 'tea']);
    expect(page.airdrops.getSnapshot().hasFailed).toBe(false);
  }
});

test('entries without a record or an address keep nobody waiting, a list without entries is none', async () => {
  const { page, server } = await setUp();
  const odd = { kind: 'TOKEN', createdAt: '2026-01-01T00:00:00Z', token: { name: 'Cake' } };
  server.oddFeed = { items: [null, odd] };
  await page.feed.reload();
  // The null is dropped, while the entry without an airdrop or a token address stays.
  expect(page.feed.getSnapshot()).toMatchObject({ items: [odd], isLoading: false });
  server.oddFeed = { items: undefined };
  await page.feed.reload();
  // Copying the missing `items` throws inside the reading, so the list ends as failed and not as
  // empty.
  expect(page.feed.getSnapshot()).toMatchObject({ isLoading: false, hasFailed: true });
});

test('a list that never came is looked for without a sign, until somebody presses', async () => {
  const { page, server } = await setUp();
  server.isDown = true;
  await page.airdrops.reload();
  const seen: unknown[] = [];
  page.airdrops.subscribe(() => seen.push(page.airdrops.getSnapshot()));
  await page.retryLists();
  const failed = { isLoading: false, hasFailed: true };
  for (const shown of seen) expect(shown).toMatchObject(failed);

  void page.airdrops.loadMore();
  // Looked at before anything is awaited: a press shows loading at once, whereas the retry above
  // went straight to the reading.
  expect(page.airdrops.getSnapshot()).toMatchObject({ isLoading: true, hasFailed: false });
  await jest.advanceTimersByTimeAsync(0);
  server.isDown = false;
  await page.retryLists();
  expect(page.airdrops.getSnapshot()).toMatchObject({ items: [cake], hasFailed: false });
});
