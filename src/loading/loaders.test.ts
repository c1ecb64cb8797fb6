/*
 * Checks single loaders, paged loaders and actions that may run just once, in a session whose
 * requests can be held or broken by name. Many tests start a loader, let it settle, hold a
 * request, change the session or the list meanwhile, and then let the answer through. What counts
 * is the snapshot afterwards and, in several tests, which requests were made.
 */
import { createTestSession, createWaits } from '@/session/session.testing';

import { outcomeOf } from './answerOf';
import { createLoader } from './createLoader';
import { createPagedLoader, type Pages } from './createPagedLoader';
import { numberedPages } from './numberedPages';

/**
 * A timer fires after the promise callbacks queued by then and those they queue in turn, so awaits
 * run on until they meet a held request.
 */
const letEverythingRun = () => new Promise((resolve) => setTimeout(resolve));

async function setUp() {
  const waits = createWaits();
  const session = createTestSession(waits);
  await session.signInAs('ada');
  return { ...session, waits };
}

/** Says whom the server took the request for. */
async function loadsWhoami() {
  const session = await setUp();
  const asked = () => session.server.requests.filter(({ path }) => path === '/me').length;
  const loader = createLoader(session.createRuns(), async () => {
    const { data } = await session.apiRequest<{ account: string }>('/me');
    return data.account;
  });
  return { ...session, loader, asked };
}

test('a token renewed on the way has the question asked again', async () => {
  const { loader, waits, authStore, asked } = await loadsWhoami();
  const answer = waits.hold('/me');
  loader.start();
  await letEverythingRun();
  await authStore.refreshSession();
  answer();
  await letEverythingRun();
  expect(loader.getSnapshot()).toMatchObject({ phase: 'ready', data: 'ada' });
  // One request before the renewal and one more because of it, though the first was answered as
  // well.
  expect(asked()).toBe(2);
});

test('another account sees nothing of the former one', async () => {
  const { loader, waits, signInAs } = await loadsWhoami();
  loader.start();
  await letEverythingRun();
  const answer = waits.hold('/me');
  void loader.reload();
  await letEverythingRun();
  await signInAs('ben');
  // toEqual also refuses any `data` left over from ada, and the check comes before the held answer
  // is let go.
  expect(loader.getSnapshot()).toEqual({ phase: 'loading' });
  answer();
  await letEverythingRun();
  expect(loader.getSnapshot()).toMatchObject({ phase: 'ready', data: 'ben' });
});

test('a dead token fails once while it cannot be renewed, and a new one brings the page back', async () => {
  const { loader, server, authStore, asked, waits } = await loadsWhoami();
  server.revoke((await authStore.getAccessToken())!);
  waits.break('/auth/refresh');
  loader.start();
  await letEverythingRun();
  expect(loader.getSnapshot()).toMatchObject({ phase: 'failed' });
  expect(asked()).toBe(1);
  waits.repair();
  // Nobody calls the loader here: the change of the session alone makes it load again after its
  // failure.
  await authStore.refreshSession();
  await letEverythingRun();
  expect(loader.getSnapshot()).toMatchObject({ phase: 'ready', data: 'ada' });
});

test('what is shown stays when newer data fail; a closed page takes no answer', async () => {
  const { loader, waits } = await loadsWhoami();
  const stop = loader.start();
  await letEverythingRun();
  waits.break('/me');
  const refreshing = loader.refresh();
  expect(loader.getSnapshot()).toMatchObject({ data: 'ada', isRefreshing: true });
  await refreshing;
  const failed = { data: 'ada', isRefreshing: false, refreshError: expect.any(Error) };
  expect(loader.getSnapshot()).toMatchObject(failed);
  waits.repair();
  const closing = loader.reload();
  stop();
  await closing;
  // The server answers again, yet the earlier failure must still be shown, since stop came ahead
  // of the answer.
  expect(loader.getSnapshot()).toMatchObject(failed);
});

test('the answer to a former question gives way to an answer and to a failure', async () => {
  const { createRuns } = await setUp();
  const ask = jest.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValue('new');
  const loader = createLoader(createRuns(), ask, 'former');
  loader.start();
  expect(loader.getSnapshot()).toMatchObject({ data: 'former', isRefreshing: true });
  await letEverythingRun();
  // Data given at the start don't survive a failure, unlike data that the loader has loaded
  // itself, which stay beside a refreshError.
  expect(loader.getSnapshot()).toMatchObject({ phase: 'failed' });
  await loader.refresh();
  expect(loader.getSnapshot()).toMatchObject({ data: 'new', isRefreshing: false });
});

test('an action runs once, also under a renewed token, and not for a closed page', async () => {
  const { createRuns, waits, authStore } = await setUp();
  const runs = createRuns();
  let done = 0;
  const rename = () =>
    outcomeOf(runs, async () => {
      await waits.pause({ kind: 'request', name: 'rename' });
      return (done += 1);
    });
  const answer = waits.hold('rename');
  const outcome = rename();
  await letEverythingRun();
  await authStore.refreshSession();
  answer();
  // A loader asks again after a renewal; an action must not, or it would be done twice and give 2.
  expect(await outcome).toEqual({ data: 1 });

  const late = rename();
  runs.cancel();
  expect(await late).toBeNull();
  expect(done).toBe(1);
});

type Row = { id: string; text: string };
const rows = (ids: string, text = '') => [...ids].map((id) => ({ id, text }));

/** Pages by cursor: the first one under "". */
async function loadsPages(pages: Record<string, { items: Row[]; nextCursor?: string }>) {
  const { createRuns, waits } = await setUp();
  const asked: string[] = [];
  const loader = createPagedLoader(createRuns(), {
    idOf: (row: Row) => row.id,
    load: async (cursor = '') => {
      asked.push(cursor);
      const page = pages[cursor]!; // as it was when the server was asked
      await waits.pause({ kind: 'request', name: cursor });
      return page;
    },
  });
  const ids = () => {
    const shown = loader.getSnapshot();
    return shown.phase === 'ready' ? shown.items.map(({ id }) => id).join('') : shown.phase;
  };
  loader.start();
  await letEverythingRun();
  asked.length = 0;
  return { loader, waits, pages, asked, ids };
}

test('what was found for another question stays until the first page is there, or fails', async () => {
  const { createRuns } = await setUp();
  const idOf = ({ id }: Row) => id;
  const load = jest
    .fn()
    .mockRejectedValueOnce(new Error('offline'))
    .mockResolvedValue({ items: rows('xy'), nextCursor: '2' });
  const loader = createPagedLoader(createRuns(), { idOf, load }, rows('abc'));
  loader.start();
  // The rows on show belong to another question and have no next page, so this must ask nothing:
  // the two calls counted below are the failed start and the refresh.
  await loader.loadNextPage();
  expect(loader.getSnapshot()).toMatchObject({ items: rows('abc'), isRefreshing: true });
  await letEverythingRun();
  expect(loader.getSnapshot()).toMatchObject({ phase: 'failed' });
  await loader.refresh();
  expect(loader.getSnapshot()).toMatchObject({ items: rows('xy'), nextPage: 'there' });
  expect(load).toHaveBeenCalledTimes(2);
});

test('pages follow each other; a repeated item keeps its place, a repeated cursor ends the list', async () => {
  const { loader, ids } = await loadsPages({
    '': { items: rows('ab', 'old'), nextCursor: '2' },
    '2': { items: rows('bc', 'new'), nextCursor: '3' },
    '3': { items: rows('d'), nextCursor: '2' },
  });
  // b comes again with page 2 and takes the new text in its old place, so the order is abc and not
  // acb.
  await loader.loadNextPage();
  expect([ids(), loader.getSnapshot()]).toMatchObject([
    'abc',
    { nextPage: 'there', items: [{ text: 'old' }, { text: 'new' }, {}] },
  ]);
  await loader.loadNextPage();
  // Page 3 points back to cursor 2, which has been used: following it would go round for ever.
  expect([ids(), loader.getSnapshot()]).toMatchObject(['abcd', { nextPage: 'none' }]);
});

test('a next page that failed waits for a press', async () => {
  const { loader, ids, asked, waits } = await loadsPages({
    '': { items: rows('a'), nextCursor: '2' },
    '2': { items: rows('b') },
  });
  waits.break('2');
  await loader.loadNextPage();
  expect(loader.getSnapshot()).toMatchObject({ nextPage: 'failed' });
  waits.repair();
  await loader.loadNextPage();
  // The failed request is the only one here: loadNextPage, called again after the repair, asked
  // nothing.
  expect(asked).toEqual(['2']);
  await loader.retryNextPage();
  expect(ids()).toBe('ab');
});

test('an empty place in a page costs no record, and does not end the list', async () => {
  const { createRuns } = await setUp();
  // The null takes one of the two places on page 1. Just one row is shown, but page 2 must still
  // be asked for, and with it all 3 places of the total are used up.
  const pages = [[null as unknown as Row, ...rows('a')], rows('b')];
  const load = numberedPages(2, async (page) => ({ items: pages[page - 1]!, total: 3 }));
  const loader = createPagedLoader(createRuns(), { idOf: ({ id }: Row) => id, load });
  loader.start();
  await letEverythingRun();
  expect(loader.getSnapshot()).toMatchObject({ items: rows('a'), nextPage: 'there' });
  await loader.loadNextPage();
  expect(loader.getSnapshot()).toMatchObject({ items: rows('ab'), nextPage: 'none' });
});

test('pages without anything new are passed over', async () => {
  const { loader, ids } = await loadsPages({
    '': { items: [], nextCursor: '2' },
    '2': { items: rows('a'), nextCursor: '3' },
    '3': { items: rows('a'), nextCursor: '4' },
    '4': { items: rows('b') },
  });
  expect(ids()).toBe('a');
  // One call reads two pages: page 3 brings nothing but a again, so it goes on to page 4 for b.
  await loader.loadNextPage();
  expect(ids()).toBe('ab');
});

test('a reload brings back as much as there was, and the page that it held up', async () => {
  const { loader, ids, pages, waits } = await loadsPages({
    '': { items: rows('ab'), nextCursor: '2' },
    '2': { items: rows('cd'), nextCursor: '3' },
    '3': { items: rows('ef') },
  });
  await loader.loadNextPage();
  const answer = waits.hold('3');
  void loader.loadNextPage();
  await letEverythingRun();
  pages['']!.items = rows('xa');
  const reloading = loader.reload();
  expect(ids()).toBe('abcd');
  answer();
  await reloading;
  // These are xa, cd and ef: b is on no page any more, and the page whose request was under way is
  // read as well.
  expect(ids()).toBe('xacdef');
  await loader.refresh();
  expect(ids()).toBe('xa');
});

// The columns are the title, the server's list now, the pages asked for and the rows shown, where
// abcdef was shown before. With vwxabcdefgh page 1 is vw, all new, and page 2 is xa, which meets
// the known a, so reading stops and bcdef are kept. With acdefgh page 1 is ac, but b used to stand
// between them, so all three pages are read again.
test.each([
  ['nothing new', 'abcdefgh', '1', 'abcdef'],
  ['a few new ones', 'xabcdefgh', '1', 'xabcdef'],
  ['more than a page of them', 'vwxabcdefgh', '12', 'vwxabcdef'],
  ['one that is gone', 'acdefgh', '123', 'acdefg'],
  ['another list', 'xyz', '12', 'xyz'],
])('a reload of the start reads no more than it must: %s', async (_title, now, pages, shown) => {
  let all = 'abcdefgh';
  const asked: string[] = [];
  const { createRuns } = await setUp();
  const load = numberedPages(2, async (page) => {
    asked.push(String(page));
    // Page 2 is slice(2, 4), or cd at first. `all` is read at each call, so assigning it below
    // changes the server's list.
    return { items: rows(all.slice(page * 2 - 2, page * 2)), total: all.length };
  });
  const loader = createPagedLoader(createRuns(), { idOf: ({ id }: Row) => id, load });
  const shownNow = () => loader.getSnapshot() as Extract<Pages<Row>, { phase: 'ready' }>;
  const ids = () =>
    shownNow()
      .items.map(({ id }) => id)
      .join('');
  loader.start();
  await letEverythingRun();
  await loader.loadNextPage();
  await loader.loadNextPage();
  expect(ids()).toBe('abcdef');

  all = now;
  asked.length = 0;
  await loader.reloadStart();
  expect([asked.join(''), ids()]).toEqual([pages, shown]);
  // New rows move the page borders: page 4 of xabcdefgh is fg, and f is already shown. Reading to
  // the end must neither double nor skip a row.
  while (shownNow().nextPage === 'there') await loader.loadNextPage();
  expect(ids()).toBe(now);
});

test('a row removed while the next page is on its way stays away', async () => {
  const { loader, ids, waits } = await loadsPages({
    '': { items: rows('ab'), nextCursor: '2' },
    '2': { items: rows('c') },
  });
  const answer = waits.hold('2');
  void loader.loadNextPage();
  await letEverythingRun();
  loader.update((items) => items.filter(({ id }) => id !== 'a'));
  answer();
  await letEverythingRun();
  // The page is added to the rows as they are now, not as they were when it was asked for.
  expect(ids()).toBe('bc');
});

test('a change made while the first page is on its way has it asked for again', async () => {
  const { createRuns } = await setUp();
  const early = Promise.withResolvers<{ items: Row[] }>();
  const load = jest
    .fn()
    .mockReturnValueOnce(early.promise)
    .mockResolvedValue({ items: rows('b') });
  const loader = createPagedLoader(createRuns(), { idOf: ({ id }: Row) => id, load });
  loader.start();
  await letEverythingRun();
  // There are no rows yet that this could change, so the answer with a is of no use and load has
  // to run a second time.
  loader.update((items) => items.filter(({ id }) => id !== 'a'));
  early.resolve({ items: rows('ab') });
  await letEverythingRun();
  expect(loader.getSnapshot()).toMatchObject({ phase: 'ready', items: rows('b') });
});

test('a row removed here does not come back with an answer from before', async () => {
  const { loader, ids, pages, waits } = await loadsPages({ '': { items: rows('ab') } });
  const answer = waits.hold('');
  void loader.reload();
  await letEverythingRun();
  loader.update((items) => items.filter(({ id }) => id !== 'a'));
  // Puts a new object in place: the held request already has the old page, and changing the items
  // of that one would change its answer too.
  pages['']! = { items: rows('b') };
  answer();
  await letEverythingRun();
  expect(ids()).toBe('b');
});
