import { itemsOf } from '@/services/api/itemsOf';
import type { Cursor } from '@/services/api/types';
import type { AccountOwner, Run, Runs } from '@/session';
import { createStore } from '@/store/createStore';

import { answerOf } from './answerOf';
import { keepToAccount } from './keepToAccount';
import { mergeById } from './mergeById';
import { reuseEqualItems } from './reuseEqual';

export type Pages<Item> =
  | { phase: 'loading' }
  | { phase: 'failed'; error: unknown }
  | {
      phase: 'ready';
      items: readonly Item[];
      /** After a failure the next page waits for a press. */
      nextPage: 'none' | 'there' | 'loading' | 'failed';
      nextPageError?: unknown;
      /** Somebody pulled the list and waits. */
      isRefreshing: boolean;
      /** Why the newest items couldn't be had; `items` are older then. */
      refreshError?: unknown;
    };

export type PageSource<Item, Owner extends AccountOwner = AccountOwner> = {
  /** Asks for the first page without a cursor. A missing or repeated cursor ends the list. */
  load: (cursor: string | undefined, owner: Owner) => Promise<Cursor<Item>>;
  idOf: (item: Item) => string;
  /** Replaces the rule that a repeated item keeps its place and takes the newer content. */
  merge?: (shown: readonly Item[], page: readonly Item[]) => readonly Item[];
  /** A pull reads as many items again as there are, in place of the first page alone. */
  refillsOnPull?: boolean;
};

/** The list as read so far. `read` holds the cursors of its pages. */
type List<Item> = { items: readonly Item[]; next?: string; read: readonly string[] };

/** A server that always promises more, and brings nothing new, is asked no further than this. */
const MAX_PAGES_AT_ONCE = 50;

/** Holds a list that the server gives page by page, for one account like `createLoader`. */
export function createPagedLoader<Item, Owner extends AccountOwner>(
  runs: Runs<Owner>,
  { load, idOf, merge = mergeById(idOf), refillsOnPull = false }: PageSource<Item, Owner>,
  /** The items of another question, shown until this one is answered. */
  former?: readonly Item[],
) {
  const store = createStore<Pages<Item>>(
    former
      ? { phase: 'ready', items: former, nextPage: 'none', isRefreshing: true }
      : { phase: 'loading' },
  );
  let hasOwnAnswer = false;
  const emptyList: List<Item> = { items: [], read: [] };
  let list = emptyList;
  let isReloading = false;

  type IsEnough = (items: readonly Item[]) => boolean;
  const has =
    (count: number): IsEnough =>
    (items) =>
      items.length >= count;

  /** Reads on from `start` until there is enough, or the list ends. */
  async function readOn(start: List<Item>, isEnough: IsEnough, owner: Owner, run: Run) {
    let longer = start;
    for (let pages = 0; pages < MAX_PAGES_AT_ONCE; pages += 1) {
      const { items, nextCursor } = await load(longer.next, owner);
      const read = longer.next === undefined ? longer.read : [...longer.read, longer.next];
      const next = nextCursor && !read.includes(nextCursor) ? nextCursor : undefined;
      longer = { items: merge(longer.items, itemsOf({ items })), next, read };
      if (!next || isEnough(longer.items) || !run.isLatest()) break;
    }
    return longer;
  }

  /** Reads from the start until it meets what is there, and keeps the rest of that. */
  async function readStart(owner: Owner, run: Run): Promise<List<Item>> {
    const known = list;
    const places = new Map(known.items.map((item, place) => [idOf(item), place]));
    const placesOf = (items: readonly Item[]) =>
      items.flatMap((one) => places.get(idOf(one)) ?? []);
    const isMet: IsEnough = (items) => places.size === 0 || placesOf(items).length > 0;
    const start = await readOn(emptyList, isMet, owner, run);
    const met = placesOf(start.items);
    if (!start.next || met.length === 0) return start;
    const end = Math.max(...met) + 1;
    // What is no longer at the start may stand further down now, and have moved the pages there.
    if (met.length < end) return readOn(start, has(known.items.length), owner, run);
    return { ...known, items: [...start.items, ...known.items.slice(end)] };
  }

  function show(errors: { refreshError?: unknown; nextPageError?: unknown } = {}) {
    const nextPage = 'nextPageError' in errors ? 'failed' : list.next ? 'there' : 'none';
    store.set({ phase: 'ready', items: list.items, nextPage, isRefreshing: false, ...errors });
  }

  /** Reads the list from its start; until then the old one stays. */
  async function readAnew(read: (owner: Owner, run: Run) => Promise<List<Item>>) {
    isReloading = true;
    const answer = await answerOf(runs, read);
    if (!answer) return; // a newer question, or nobody, waits
    isReloading = false;
    const shown = store.getSnapshot();
    if ('data' in answer) {
      hasOwnAnswer = true;
      const items = reuseEqualItems(list.items, answer.data.items, idOf);
      list = { ...answer.data, items };
      show();
    } else if (shown.phase === 'ready' && hasOwnAnswer) {
      show({ refreshError: answer.error });
    } else {
      return store.set({ phase: 'failed', error: answer.error });
    }
    // This reload dropped a page on its way, or held it up.
    if (shown.phase === 'ready' && shown.nextPage === 'loading') await loadNextPage();
  }

  async function readNextPage() {
    const shown = store.getSnapshot();
    if (shown.phase !== 'ready') return;
    store.set({ ...shown, nextPage: 'loading' });
    if (isReloading) return;
    const start = list;
    const answer = await answerOf(runs, (owner, run) =>
      readOn(start, has(start.items.length + 1), owner, run),
    );
    if (!answer) return;
    const { refreshError } = shown;
    if ('data' in answer) list = answer.data;
    show('data' in answer ? { refreshError } : { refreshError, nextPageError: answer.error });
  }

  const readItems = (count: number) =>
    readAnew((owner, run) => readOn(emptyList, has(Math.max(count, 1)), owner, run));

  // A list that was complete may have grown by a page.
  const reload = () => readItems(list.items.length + (list.next ? 0 : 1));

  const readNextPageIf = (expected: 'there' | 'failed') => async () => {
    const shown = store.getSnapshot();
    if (shown.phase === 'ready' && shown.nextPage === expected) await readNextPage();
  };
  const loadNextPage = readNextPageIf('there');

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,

    /** Gives the function that ends it. */
    start: () =>
      keepToAccount(runs, {
        reload,
        forget() {
          list = emptyList;
          store.set({ phase: 'loading' });
        },
        hasFailed: () => store.getSnapshot().phase === 'failed',
      }),

    /** Reads all pages again that are there, without a sign of it. */
    reload,

    /** The same for a list that grows at its start, where only the newest items still change. */
    reloadStart: () => readAnew(readStart),

    /** Starts at the first page because somebody pressed or pulled, and shows that it does. */
    refresh() {
      const shown = store.getSnapshot();
      if (shown.phase !== 'ready') store.set({ phase: 'loading' });
      else store.set({ ...shown, isRefreshing: true, nextPage: list.next ? 'there' : 'none' });
      return readItems(refillsOnPull ? list.items.length : 1);
    },

    /** For the end of the list coming into view. */
    loadNextPage,
    /** For the press after a failure. */
    retryNextPage: readNextPageIf('failed'),

    /** Changes what is shown after an action that the server has accepted. */
    update(change: (items: readonly Item[]) => readonly Item[]) {
      const shown = store.getSnapshot();
      if (shown.phase === 'ready') {
        const items = change(shown.items);
        if (hasOwnAnswer) list = { ...list, items };
        store.set({ ...shown, items });
      }
      // An answer on its way may not know of the change; an emptied list has no end to scroll to.
      const isPageComing = shown.phase === 'ready' && shown.nextPage === 'loading';
      if (isReloading) void reload();
      else if (isPageComing || (list.next && list.items.length === 0)) void readNextPage();
    },
  };
}

export type PagedLoader<Item> = ReturnType<typeof createPagedLoader<Item, AccountOwner>>;
