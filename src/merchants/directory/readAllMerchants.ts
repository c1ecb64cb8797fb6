import type { ConsumerMerchant, Page } from '@/services/api/types';

export const PAGE_SIZE = 50;
const MOST_PAGES = 40;

/** A merchant as the directory shows them. */
export type ListedMerchant = Pick<ConsumerMerchant, 'id' | 'name' | 'address' | 'logoUrl'>;

type Dependencies = {
  /** Pages are numbered from 1. */
  loadPage: (page: number) => Promise<Pick<Page<ListedMerchant>, 'items'>>;
  /** Asked before every further page. */
  isWanted: () => Promise<boolean>;
};

/** Reads page after page, up to 2,000 merchants. A page that fails fails the whole. */
export async function readAllMerchants({ loadPage, isWanted }: Dependencies) {
  const merchants = new Map<string, ListedMerchant>();
  for (let page = 1; page <= MOST_PAGES && (await isWanted()); page += 1) {
    const { items } = await loadPage(page);
    const knownBefore = merchants.size;
    for (const { id, name, address, logoUrl } of items) {
      merchants.set(id, { id, name: typeof name === 'string' ? name : '', address, logoUrl });
    }
    // A server that doesn't number its pages sends the same one for ever.
    if (items.length < PAGE_SIZE || merchants.size === knownBefore) break;
  }
  return [...merchants.values()];
}
