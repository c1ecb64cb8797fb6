import { answerOf } from '@/loading/answerOf';
import { reuseEqualItems } from '@/loading/reuseEqual';
import { itemsOf } from '@/services/api/itemsOf';
import type { Cursor } from '@/services/api/types';
import type { AccountOwner, Runs } from '@/session';
import { createStore } from '@/store/createStore';

import { mergePage } from './mergePage';

export type FollowedItems<Item> = {
  items: readonly Item[];
  /** Where the next page begins; missing at the end. */
  nextCursor?: string;
  isLoading: boolean;
  hasFailed: boolean;
};

type Source<Item> = {
  load: (cursor: string | undefined, owner: AccountOwner) => Promise<Cursor<Item>>;
  idOf: (item: Item) => string;
  keepsShown?: boolean;
  /** Called before a page is read; what it gives is told of the page, once that is in the list. */
  beginReading: () => (page: readonly Item[]) => void;
};

/**
 * A list that somebody extends page by page, and whose pages can be read again while something in them
 * is about to change.
 */
export function createFollowedList<Item>(
  runs: Runs,
  { load, idOf, keepsShown, beginReading }: Source<Item>,
) {
  const store = createStore<FollowedItems<Item>>({ items: [], isLoading: true, hasFailed: false });
  /** The cursors of the pages in the list; the first page has none. */
  let pages: readonly (string | undefined)[] = [];

  /** False when a newer reading has taken the place of this one. */
  async function read(cursor: string | undefined, isReread: boolean) {
    const tell = beginReading();
    const answer = await answerOf(runs, async (owner) => {
      const { items, nextCursor } = await load(cursor, owner);
      return { page: itemsOf({ items: [...items] }), nextCursor }; // an answer without items fails here
    });
    if (!answer) return false;
    const shown = store.getSnapshot();
    if ('error' in answer) {
      store.set({ ...shown, isLoading: false, hasFailed: true });
      return true;
    }
    const { page, nextCursor } = answer.data;
    const isFirstPage = cursor === undefined;
    const items = mergePage(shown.items, page, { idOf, isFirstPage, isReread, keepsShown });
    if (!isReread) pages = isFirstPage ? [undefined] : [...new Set([...pages, cursor])];
    store.set({
      items: reuseEqualItems(shown.items, items, idOf),
      nextCursor: (isReread ? shown.nextCursor : nextCursor) || undefined,
      isLoading: false,
      hasFailed: false,
    });
    tell(page);
    return true;
  }

  /** Reads all pages again, without a sign of it. What somebody waits for goes first. */
  async function reread() {
    for (const cursor of pages) {
      if (store.getSnapshot().isLoading || !(await read(cursor, true))) return;
    }
  }

  /** Asks for the next page, also once more after a failure. */
  async function loadMore() {
    const shown = store.getSnapshot();
    if (shown.isLoading) return;
    // All pages are there: only a look at them has failed.
    if (pages.length > 0 && !shown.nextCursor) return reread();
    store.set({ ...shown, isLoading: true, hasFailed: false });
    await read(shown.nextCursor, false);
  }

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,

    /** Begins with an empty list. */
    async reload() {
      pages = [];
      store.set({ items: [], isLoading: true, hasFailed: false });
      await read(undefined, false);
    },

    loadMore,
    reread,

    /** After a failure, without a press: no sign of it, and a list that is there already doesn't grow. */
    async retry() {
      if (!store.getSnapshot().hasFailed) return;
      if (pages.length > 0) await reread();
      else await read(undefined, false);
    },
  };
}
