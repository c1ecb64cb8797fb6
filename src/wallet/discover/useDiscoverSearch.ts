/*
 * Turns a category and a typed text into search results for the Discover page. The text is trimmed
 * and has to rest before it reaches a request; then either the directory or the transactions are
 * asked, according to the category. Both loaders are always mounted, as hooks must be, and the one
 * not in use is given input that makes it yield empty lists without a request. For the remaining
 * categories everything comes back empty and idle.
 */
import { numberedPages } from '@/loading/numberedPages';
import { useLoaded } from '@/loading/useLoaded';
import { usePages } from '@/loading/usePages';
import { useSettled } from '@/loading/useSettled';
import { accepted } from '@/services/api/accepted';
import { getUserTransactions } from '@/services/api/transactions';
import type { WalletTransaction } from '@/services/api/types';
import { authStore } from '@/session';

import { searchDirectory } from './searchDirectory';

export const discoverCategories = [
  'explore',
  'trending',
  'assets',
  'issuers',
  'transactions',
] as const;
export type DiscoverCategory = (typeof discoverCategories)[number];

const TYPING_PAUSE_MS = 350;
const PAGE_SIZE = 20;

const idOf = ({ id }: WalletTransaction) => id;

const findTransactions = (search: string) =>
  numberedPages(
    PAGE_SIZE,
    async (page) => {
      // Read anew for each page, so the request goes out under the context that is active at that
      // moment.
      const contextId = await authStore.getActiveContextId();
      return accepted(getUserTransactions({ page, pageSize: PAGE_SIZE, search }, { contextId }));
    },
    { mayBeShort: true },
  );

/** What the server finds for a text, or of the person's own transactions also without one. */
export function useDiscoverSearch(category: DiscoverCategory, typed: string) {
  const isForTransactions = category === 'transactions';
  const isForDirectory = category === 'assets' || category === 'issuers';
  const query = typed.trim();
  const settled = useSettled(query, TYPING_PAUSE_MS);

  // An empty query makes searchDirectory answer at once with empty lists. Assets and issuers share
  // one query, so switching between them does not load again.
  const directoryQuery = isForDirectory ? settled : '';
  const directory = useLoaded(() => searchDirectory(directoryQuery), [directoryQuery], {
    keepsFormer: true,
  });
  const transactions = usePages<WalletTransaction>(
    async (cursor) => (isForTransactions ? findTransactions(settled)(cursor) : { items: [] }),
    [isForTransactions, settled],
    { idOf, keepsFormer: true },
  );

  const current = isForTransactions ? transactions : directory;
  const isLoading = current.phase === 'ready' ? current.isRefreshing : current.phase === 'loading';
  // Transactions are wanted even without a text, the directory just with one. It tests the typed
  // text and not the settled one, so clearing the field hides former results at once instead of
  // after the pause.
  const isWanted = isForTransactions || (isForDirectory && query !== '');
  // Searching starts with the keystroke, not with the request: after "caf" becomes "cafe", settled
  // is still "caf" for 350 ms and the two differ. Former results may be returned meanwhile, since
  // both loaders keep them.
  return {
    merchants: isWanted && directory.phase === 'ready' ? directory.data.merchants : [],
    tokens: isWanted && directory.phase === 'ready' ? directory.data.tokens : [],
    transactions: isForTransactions && transactions.phase === 'ready' ? transactions.items : [],
    /** Of the transactions. */
    pages: transactions,
    isSearching: isWanted && (settled !== query || isLoading),
    hasFailed: isWanted && current.phase === 'failed',
    /** Begins at the first page again. */
    retry: current.refresh,
  };
}
