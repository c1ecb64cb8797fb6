import { getPaymentAssetsForMerchant } from '@/tokens/selectAssets';
import type { Address, EffectiveAsset } from '@/services/api/types';

import { isSameCard, mapEffectiveAssetToCard, type TransferCard } from '../form/transferCard';

export type MerchantCards = {
  /** Those that can't pay come last. */
  cards: TransferCard[];
  /** Why none of them can pay; "NONE": at least one can. */
  availability: 'NONE' | 'BLOCKED' | 'NO_CARDS';
};

const canPay = ({ blockReason }: TransferCard) => blockReason === null;

/** What the person holds of this merchant, as far as it can be listed for a payment. */
export function listMerchantCards(
  assets: readonly EffectiveAsset[],
  merchantId: string,
): MerchantCards {
  const cards = getPaymentAssetsForMerchant(assets, merchantId).map(mapEffectiveAssetToCard);
  const holdsAny = assets.some(({ merchant }) => merchant.id === merchantId);
  return {
    cards: [...cards.filter(canPay), ...cards.filter((card) => !canPay(card))],
    availability: cards.some(canPay) ? 'NONE' : holdsAny ? 'BLOCKED' : 'NO_CARDS',
  };
}

/** The card that pays: the one that the merchant's code asks for and no other, or the chosen one, or the first. */
export function selectCard(
  cards: readonly TransferCard[],
  { fixedToken, chosen }: { fixedToken: Address; chosen: Address },
): TransferCard | null {
  const payable = cards.filter(canPay);
  const find = (contractAddress: Address) =>
    payable.find((card) => isSameCard(card, { contractAddress }));
  return (fixedToken ? find(fixedToken) : (find(chosen) ?? payable[0])) ?? null;
}
