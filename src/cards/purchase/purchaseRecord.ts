import type { FinancialSession } from '@/session/types';

import type { Purchase } from './purchaseOutcome';

/**
 * A purchase that nobody has heard of yet. It is stored just before its request leaves: the server knows
 * purchases by no key, so only the wallet's history tells whether it was made.
 */
export type PurchaseRecord = Purchase & {
  sentAt: number;
  /** What stood on the first page of the history before. */
  knownIds: string[];
};

/** There is one for each server, person, personal wallet and Token. */
export const purchaseRecordKey = (
  { environment, userId, walletAddress }: FinancialSession,
  tokenAddress: string,
) =>
  ['discount-purchase:v1', environment.baseUrl, userId, walletAddress, tokenAddress]
    .join(':')
    .toLowerCase();

export const readPurchaseRecord = (text: string | null) =>
  text === null ? null : (JSON.parse(text) as PurchaseRecord);
