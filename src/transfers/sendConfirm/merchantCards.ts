import { getPaymentAssetsForMerchant } from '@/tokens/selectAssets';
import type { Address, EffectiveAsset } from '@/services/api/types';

import { isSameCard, mapEffectiveAssetToCard, type TransferCard } from '../form/transferCard';

export type MerchantCards = {
  /** Those that can't pay come last. */
  cards: TransferCard[];
  /** Whether there is one that can pay, or why not. */
  availability: 'SOME' | 'BLOCKED' | 'OWN_WALLET' | 'NOT_HELD' | 'NO_CARDS';
};

const canPay = ({ blockReason }: TransferCard) => blockReason === null;

/** What the person holds of this merchant, as far as it can be listed for a payment. */
export function listMerchantCards(
  assets: readonly EffectiveAsset[],
  merchantId: string,
  /** The only one that the merchant's code takes; empty for any. */
  fixedToken: Address,
): MerchantCards {
  const cards = getPaymentAssetsForMerchant(assets, merchantId).map(mapEffectiveAssetToCard);
  const isAskedFor = (contractAddress: Address) =>
    fixedToken === '' || isSameCard({ contractAddress }, { contractAddress: fixedToken });
  const held = assets.filter(
    ({ merchant, token, balance }) =>
      merchant.id === merchantId &&
      isAskedFor(token.contractAddress) &&
      Number.parseFloat(balance) > 0,
  );

  function availability(): MerchantCards['availability'] {
    if (cards.some((card) => canPay(card) && isAskedFor(card.contractAddress))) return 'SOME';
    if (held.length === 0) return fixedToken ? 'NOT_HELD' : 'NO_CARDS';
    return held.some(({ source }) => source.type === 'PERSONAL') ? 'BLOCKED' : 'OWN_WALLET';
  }
  return {
    cards: [...cards.filter(canPay), ...cards.filter((card) => !canPay(card))],
    availability: availability(),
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
