/*
 * Looks in the wallet's history for the row that a purchase has left. One page at a time is read
 * through readHistory, which also serves to note the known ids before a purchase. The search
 * relies on rows that come newest first, and on ids noted before the request left.
 */
import { accepted } from '@/services/api/accepted';
import { isSameAddress } from '@/services/api/isSameAddress';
import type * as transactions from '@/services/api/transactions';
import type { WalletTransaction } from '@/services/api/types';
import type { FinancialSession } from '@/session/types';
import { compareDisplayAmounts } from '@/tokens/compareDisplayAmounts';

import type { PurchaseRecord } from './purchaseRecord';

type History = Pick<typeof transactions, 'getUserTransactions'>;

const PAGE_SIZE = 20;

export async function readHistory(
  { getUserTransactions }: History,
  owner: FinancialSession,
  page = 1,
): Promise<WalletTransaction[]> {
  return (await accepted(getUserTransactions({ page, pageSize: PAGE_SIZE }, owner))).items;
}

/** The purchase in the wallet's history, where it stands as soon as the server has taken it on. */
export async function findPurchase(
  history: History,
  owner: FinancialSession,
  tokenAddress: string,
  { amount, knownIds }: PurchaseRecord,
): Promise<WalletTransaction | undefined> {
  const isKnown = ({ id }: WalletTransaction) => knownIds.includes(id);
  const isPurchase = ({ businessAction, direction, token, ...row }: WalletTransaction) =>
    businessAction === 'ISSUANCE' &&
    direction === 'in' &&
    isSameAddress(token.contractAddress, tokenAddress) &&
    compareDisplayAmounts(row.amount, amount) === 0;

  // After 30 new rows that don't match, page 1 holds 20 unknown ones and the search goes on; page
  // 2 holds the other 10 and then known ones, which end it.
  for (let page = 1; ; page += 1) {
    const rows = await readHistory(history, owner, page);
    const found = rows.find((row) => !isKnown(row) && isPurchase(row));
    // What is older than a known row was there before the purchase.
    if (found || rows.length < PAGE_SIZE || rows.some(isKnown)) return found;
  }
}
