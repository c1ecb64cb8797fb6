import type { Cursor, Page } from '@/services/api/types';

type Options = {
  /** The server may leave items out of a page: then only the total ends the list. */
  mayBeShort?: boolean;
};

/** Lets a list whose pages the server numbers from 1 be read like one with cursors. */
export const numberedPages =
  <Item, Answer extends Page<Item>>(
    pageSize: number,
    load: (page: number) => Promise<Answer & Page<Item>>,
    { mayBeShort = false }: Options = {},
  ) =>
  async (cursor = '1'): Promise<Omit<Answer, keyof Page<Item>> & Cursor<Item>> => {
    const page = Number(cursor);
    const { items = [], total, ...more } = await load(page);
    const hasMore = (mayBeShort || items.length >= pageSize) && total > page * pageSize;
    return { ...more, items, nextCursor: hasMore ? String(page + 1) : undefined };
  };
