import type { Page } from './types';

/** The records of a page, without its empty places. */
export const itemsOf = <Item>(page?: Pick<Page<Item>, 'items'> | null): Item[] =>
  (page?.items ?? []).filter((item) => item != null);
