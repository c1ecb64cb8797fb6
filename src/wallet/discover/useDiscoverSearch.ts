import { useState } from 'react';

import { useLoaded } from '@/loading/useLoaded';
import { usePages } from '@/loading/usePages';
import { useSettled } from '@/loading/useSettled';
import { getUserTransactions } from '@/services/api/wallet';
import { accepted } from '@/services/api/accepted';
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

/** The last thing that was there, while the next one loads. */
function useKept<State extends { phase: string }>(state: State): State {
  const [kept, setKept] = useState(state);
  if (state.phase !== 'loading' && state !== kept) setKept(state);
  return state.phase === 'loading' ? kept : state;
}

async function loadTransactions(search: string, cursor = '1') {
  const page = Number(cursor);
  const contextId = await authStore.getActiveContextId();
  const { items, total } = await accepted(
    getUserTransactions({ page, pageSize: PAGE_SIZE, search }, { contextId }),
  );
  const hasMore = total > page * PAGE_SIZE;
  return { items: items ?? [], nextCursor: hasMore ? String(page + 1) : undefined };
}

/** What the server finds for a text, or of the person's own transactions also without one. */
export function useDiscoverSearch(category: DiscoverCategory, typed: string) {
  const isForTransactions = category === 'transactions';
  const isForDirectory = category === 'assets' || category === 'issuers';
  const query = typed.trim();
  const settled = useSettled(query, TYPING_PAUSE_MS);

  const directoryQuery = isForDirectory ? settled : '';
  const directory = useLoaded(() => searchDirectory(directoryQuery), [directoryQuery]);
  const transactions = usePages<WalletTransaction>(
    async (cursor) => (isForTransactions ? loadTransactions(settled, cursor) : { items: [] }),
    [isForTransactions, settled],
    { idOf },
  );
  const shownDirectory = useKept(directory);
  const shownTransactions = useKept(transactions);

  const current = isForTransactions ? transactions : directory;
  const isWanted = isForTransactions || (isForDirectory && query !== '');
  return {
    merchants: isWanted && shownDirectory.phase === 'ready' ? shownDirectory.data.merchants : [],
    tokens: isWanted && shownDirectory.phase === 'ready' ? shownDirectory.data.tokens : [],
    transactions:
      isForTransactions && shownTransactions.phase === 'ready' ? shownTransactions.items : [],
    /** Of the transactions. */
    pages: transactions,
    isSearching: isWanted && (settled !== query || current.phase === 'loading'),
    hasFailed: isWanted && current.phase === 'failed',
    /** Begins at the first page again. */
    retry: current.refresh,
  };
}
