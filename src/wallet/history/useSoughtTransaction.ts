/*
 * Finds the transaction with a given hash among the loaded pages, asks for further ones until it
 * turns up, and returns it for a few seconds before letting go.
 */
import { useEffect, useState } from 'react';

import type { LoadedPages } from '@/loading/usePages';
import type { WalletTransaction } from '@/services/api/types';

const MARKED_MS = 4000;
const MOST_READ = 400;

/**
 * The transaction that the page was opened for. Pages are read until it is there; it is marked for a
 * moment then.
 */
export function useSoughtTransaction(
  transactions: LoadedPages<WalletTransaction>,
  txHash: string | undefined,
): WalletTransaction | undefined {
  const [seenHash, setSeenHash] = useState<string>();
  // Once its time is over a hash isn't sought again; another hash starts anew.
  const isSought = Boolean(txHash) && txHash !== seenHash;
  const items = transactions.phase === 'ready' ? transactions.items : [];
  const found = isSought ? items.find((transaction) => transaction.txHash === txHash) : undefined;

  const hasMore = transactions.phase === 'ready' && transactions.nextPage === 'there';
  // Reading on ends at 400 loaded rows, found or not.
  const mustReadOn = isSought && !found && hasMore && items.length < MOST_READ;
  const { loadNextPage } = transactions;
  useEffect(() => {
    if (mustReadOn) void loadNextPage();
  }, [mustReadOn, loadNextPage]);

  // The effect depends on the hash, not the object, so a reload doesn't restart the four seconds.
  const foundHash = found?.txHash;
  useEffect(() => {
    if (!foundHash) return;
    const timer = setTimeout(() => setSeenHash(foundHash), MARKED_MS);
    return () => clearTimeout(timer);
  }, [foundHash]);
  return found;
}
