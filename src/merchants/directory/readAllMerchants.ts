import { itemsOf } from '@/services/api/itemsOf';
import type { ConsumerMerchant, Page } from '@/services/api/types';

export const PAGE_SIZE = 50;
const MOST_PAGES = 40;
const PAGES_AT_ONCE = 4;

/** A merchant as the directory shows them. */
export type ListedMerchant = Pick<ConsumerMerchant, 'id' | 'name' | 'address' | 'logoUrl'>;

type Dependencies = {
  /** Pages are numbered from 1. */
  loadPage: (page: number) => Promise<Pick<Page<ListedMerchant>, 'items'> & { total?: number }>;
  /** Asked before any further pages. */
  isWanted: () => Promise<boolean>;
};

/**
 * Reads up to 2,000 merchants: the first page, which tells how many there are, then several pages at a
 * time, in their order. Where it doesn't tell, one page follows the other until one is short. A page that
 * fails fails the whole.
 */
export async function readAllMerchants({ loadPage, isWanted }: Dependencies) {
  const merchants = new Map<string, ListedMerchant>();
  let lastPage = 1;
  let next = 1;
  while (next <= lastPage && (await isWanted())) {
    const count = Math.min(PAGES_AT_ONCE, lastPage - next + 1);
    const pages = await Promise.all(Array.from({ length: count }, (_, at) => loadPage(next + at)));
    const knownBefore = merchants.size;
    for (const { id, name, address, logoUrl } of pages.flatMap(itemsOf)) {
      merchants.set(id, { id, name: typeof name === 'string' ? name : '', address, logoUrl });
    }
    // A server that doesn't number its pages sends the same one for ever.
    if (merchants.size === knownBefore) break;
    next += count;
    const { items, total } = pages.at(-1)!;
    // Without a total, there is at least one merchant more behind a full page.
    const atLeast = (next - 1) * PAGE_SIZE + (items.length < PAGE_SIZE ? 0 : 1);
    lastPage = Math.min(MOST_PAGES, Math.ceil((total ?? atLeast) / PAGE_SIZE));
  }
  return [...merchants.values()];
}
