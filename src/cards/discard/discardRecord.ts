import type { DiscardConfirmation } from '@/services/api/discard';
import { isSameAddress } from '@/services/api/isSameAddress';
import type { DiscardIntent, DiscardQuote } from '@/services/api/types';
import type { FinancialSession } from '@/session/types';

/** What the device knows of a Token that it has given back, or has tried to. */
export type DiscardIntentRecord = DiscardConfirmation & {
  /** The paying request may have left the device. Every record is written just before it does. */
  attempted: true;
};

/** There is one record for each server, person, personal wallet and Token. */
export const discardRecordKey = (
  { environment, userId, walletAddress }: FinancialSession,
  tokenAddress: string,
) =>
  [
    'discard-intent',
    environment.baseUrl,
    userId,
    walletAddress.toLowerCase(),
    tokenAddress.toLowerCase(),
  ].join(':');

/**
 * Throws for a text that can't be read: it may stand for a Token that is on its way. One about another
 * Token says nothing.
 */
export function readDiscardRecord(
  text: string | null,
  tokenAddress: string,
): DiscardIntentRecord | null {
  if (text === null) return null;
  const record = JSON.parse(text) as DiscardIntentRecord;
  if (typeof record.tokenAddress !== 'string') throw new TypeError('The record names no Token.');
  const isUsable =
    isSameAddress(record.tokenAddress, tokenAddress) && typeof record.idempotencyKey === 'string';
  return isUsable ? record : null;
}

/** The record to pay with. The server moves the amount once for each key, so an equal quote keeps its key. */
export function chooseDiscardRecord(
  quote: DiscardQuote,
  former: DiscardIntentRecord | null,
  newKey: () => string,
): DiscardIntentRecord {
  const { tokenAddress, amount, collectorAddress, network, chainId } = quote;
  const isSameQuote =
    former?.amount === amount &&
    isSameAddress(former.collectorAddress, collectorAddress) &&
    former.network === network &&
    former.chainId === chainId;
  if (isSameQuote) return { ...former, attempted: true };
  return {
    idempotencyKey: newKey(),
    tokenAddress,
    amount,
    collectorAddress,
    network,
    chainId,
    attempted: true,
  };
}

/** Whether the server's answer is about what the record stands for. */
export const isIntentOf = (record: DiscardIntentRecord, intent: DiscardIntent) =>
  isSameAddress(intent.tokenAddress, record.tokenAddress) &&
  isSameAddress(intent.collectorAddress, record.collectorAddress);

/** Whether the quote takes the amount from the wallet of this session. */
export const isQuoteFor = (session: FinancialSession, { sourceWalletAddress }: DiscardQuote) =>
  isSameAddress(sourceWalletAddress, session.walletAddress);
