import type { Cursor, Page } from '@/services/api/types';

/** Lets a list whose pages the server numbers from 1 be read like one with cursors. */
export const numberedPages =
  <Item>(pageSize: number, load: (page: number) => Promise<Page<Item>>) =>
  async (cursor = '1'): Promise<Cursor<Item>> => {
    const page = Number(cursor);
    const { items, total } = await load(page);
    const hasMore = items.length >= pageSize && total > page * pageSize;
    return { items, nextCursor: hasMore ? String(page + 1) : undefined };
  };
