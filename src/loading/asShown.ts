import type { Pages } from './createPagedLoader';

/** Of an empty list that can't be refreshed nothing is left to show: it has failed to load. */
export function asShown<Item>(pages: Pages<Item>): Pages<Item> {
  if (pages.phase !== 'ready' || pages.items.length > 0 || pages.refreshError === undefined) {
    return pages;
  }
  return pages.isRefreshing ? { phase: 'loading' } : { phase: 'failed', error: pages.refreshError };
}
