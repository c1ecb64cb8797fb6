/*
 * Flattens a held asset into one record for the paying screens and answers two questions about
 * such records: is this one over, and do two of them mean the same Token. The mapping settles most
 * gaps in the data here, so later code can compare with null or '' instead of looking into token,
 * merchant and source again. The two checks ask for no more than the fields they read, so they
 * also take partial records.
 */
import type { TokenType } from '@tavrin/shared-domain';

import { nowInSeconds } from '@/tokens/nowInSeconds';
import type { PaymentAsset } from '@/tokens/selectAssets';
import type { Address, Display, EffectiveAsset } from '@/services/api/types';

/** One held Token, as the paying screens list it. */
export type TransferCard = {
  contractAddress: Address;
  name: string;
  symbol: string;
  type: TokenType;
  balance: Display;
  merchantId: string;
  merchantName: string;
  merchantLogoUrl?: string;
  /** Who is paid when nobody names a recipient. */
  merchantWalletAddress: Address;
  decimals: number;
  /** In seconds; missing or 0: never. */
  expiryTime?: number;
  isExpired?: boolean;
  contextId: string;
  /** Empty for the personal wallet. */
  sourceLabel: string;
  sourceLogoUrl?: string;
  /** Why it is listed, but can't pay. */
  blockReason: 'NOT_REDEEMABLE' | 'EXPIRED' | null;
  /** What one use costs. */
  usagePrice: Display | null;
  /** What one piece is worth. */
  faceValue: Display | null;
};

/**
 * A plain asset without a blockReason is accepted, too, and its card then counts as not blocked.
 */
export function mapEffectiveAssetToCard(
  asset: EffectiveAsset & Partial<Pick<PaymentAsset, 'blockReason'>>,
): TransferCard {
  const { token, merchant, source } = asset;
  const isPersonal = source.type === 'PERSONAL';
  // The card gets a source logo just when the Token's own merchant is also the source. A 'bakery'
  // wallet that holds a 'cafe' Token gets none.
  const isIssuers = !isPersonal && source.merchantId === merchant.id;
  // Missing decimals become 2, but 0 stays 0 because ?? replaces nothing but null and undefined.
  // The source label uses || instead, so an empty wallet label gives way to the merchant's name.
  return {
    contractAddress: token.contractAddress,
    name: token.name,
    symbol: token.symbol,
    type: token.tokenType,
    balance: asset.balance,
    merchantId: merchant.id,
    merchantName: merchant.name,
    merchantLogoUrl: merchant.logoUrl,
    merchantWalletAddress: merchant.walletAddress,
    decimals: token.decimals ?? 2,
    expiryTime: token.expiryTime,
    isExpired: token.isExpired,
    contextId: source.contextId,
    sourceLabel: isPersonal ? '' : source.walletLabel || source.merchantName || merchant.name,
    sourceLogoUrl: isIssuers ? merchant.logoUrl : undefined,
    blockReason: asset.blockReason ?? null,
    usagePrice: token.usagePrice ?? null,
    faceValue: token.faceValue ?? null,
  };
}

/**
 * The flag can end a card early but can't prolong it: with false, a past expiryTime still counts.
 * The comparison is strict, so a card is good during the very second of its expiry.
 */
export const isExpired = ({
  isExpired: isFlagged,
  expiryTime = 0,
}: Pick<TransferCard, 'isExpired' | 'expiryTime'>): boolean =>
  isFlagged === true || (expiryTime > 0 && expiryTime < nowInSeconds());

type Addressed = Pick<TransferCard, 'contractAddress'>;

/**
 * Hex addresses may differ in letter case and still be equal. Without a first card the left side
 * is undefined, which equals no string, so the answer is false.
 */
export const isSameCard = (a: Addressed | null | undefined, b: Addressed): boolean =>
  a?.contractAddress.toLowerCase() === b.contractAddress.toLowerCase();
