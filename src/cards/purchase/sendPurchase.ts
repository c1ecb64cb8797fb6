import { compareDisplayAmounts } from '@/tokens/compareDisplayAmounts';
import { accepted } from '@/services/api/accepted';
import { discountPurchase, getUserTransactions } from '@/services/api/wallet';
import { isOutcomeUnknown } from '@/services/api/apiError';
import { isSameAddress } from '@/services/api/isSameAddress';
import type { Accepted, WalletTransaction } from '@/services/api/types';

import type { Purchase } from './purchaseOutcome';

/** A purchase without an answer: it may have been made all the same. */
export type LostPurchase = { purchase: Purchase; earlierIds: ReadonlySet<string> };

/** The wallet's last purchases of a Token. One is there as soon as the server has taken it on. */
async function readPurchases(tokenAddress: string): Promise<WalletTransaction[]> {
  const { items } = await accepted(getUserTransactions());
  return items.filter(
    ({ businessAction, direction, token }) =>
      businessAction === 'ISSUANCE' &&
      direction === 'in' &&
      isSameAddress(token.contractAddress, tokenAddress),
  );
}

/** Fails only when nothing was bought. */
export async function sendPurchase(
  tokenAddress: string,
  purchase: Purchase,
  isWanted: () => Promise<boolean>,
): Promise<{ operation?: Partial<Accepted> } | { lost: LostPurchase }> {
  // The server knows purchases by no key, so a lost one is recognised by not having been there before.
  const earlier = await readPurchases(tokenAddress);
  if (!(await isWanted())) throw new Error('Nobody waits for the purchase any more');
  try {
    const { amount, period } = purchase;
    return { operation: await accepted(discountPurchase(tokenAddress, amount, period.lockDays)) };
  } catch (error) {
    if (!isOutcomeUnknown(error)) throw error;
    console.error('Discount purchase without an answer:', error);
    return { lost: { purchase, earlierIds: new Set(earlier.map(({ id }) => id)) } };
  }
}

/** What the wallet says of a lost purchase; null when the server has none. */
export async function findLostPurchase(
  tokenAddress: string,
  { purchase, earlierIds }: LostPurchase,
): Promise<WalletTransaction | null> {
  const purchases = await readPurchases(tokenAddress);
  const isIt = ({ id, amount }: WalletTransaction) =>
    !earlierIds.has(id) && compareDisplayAmounts(amount, purchase.amount) === 0;
  return purchases.find(isIt) ?? null;
}
