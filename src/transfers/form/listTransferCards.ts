/*
 * Picks the assets that can pay a recipient, turns them into cards and arranges them for a list.
 * The first function chooses by recipient and moves blocked cards to the end; the second narrows
 * such cards by a search and groups them by merchant. Cards keep their order within a group, so
 * blocked ones stay last there. Neither changes the arrays it is given.
 */
import {
  getAssetsForSubWalletRecipient,
  getPaymentAssetsForMerchant,
  getSendableAssets,
} from '@/tokens/selectAssets';
import { compareTexts } from '@/i18n/compareTexts';
import type { EffectiveAsset } from '@/services/api/types';

import { type RecipientInfo, resolveRecipientMerchant } from './recipientRules';
import { mapEffectiveAssetToCard, type TransferCard } from './transferCard';

export type TransferCardsInput = {
  assets: readonly EffectiveAsset[];
  /** What the lookup of the recipient's address has found. */
  recipientInfo: RecipientInfo | null;
  /** Set when the form was opened from a chat. */
  fromChatRoomId?: string;
  recipientOrigin: 'DEFAULT_ISSUER' | 'EXPLICIT';
  /** As typed. */
  recipient: string;
};

/** The cards that can be sent to this recipient; those that can't pay come last. */
export function listTransferCards(input: TransferCardsInput): TransferCard[] {
  const cards = assetsFor(input).map(mapEffectiveAssetToCard);
  return [
    ...cards.filter(({ blockReason }) => blockReason === null),
    ...cards.filter(({ blockReason }) => blockReason !== null),
  ];
}

function assetsFor({
  assets,
  recipientInfo,
  fromChatRoomId,
  recipientOrigin,
  recipient,
}: TransferCardsInput): EffectiveAsset[] {
  // A blank recipient counts as the issuer, whatever the origin says. In a chat this has no
  // effect: there recipientInfo decides.
  const paysIssuer = recipientOrigin === 'DEFAULT_ISSUER' || recipient.trim() === '';
  if (!fromChatRoomId && paysIssuer) {
    // The Set asks for each merchant once; two assets of one merchant would otherwise list its
    // cards twice.
    const merchantIds = new Set(assets.map(({ merchant }) => merchant.id));
    return [...merchantIds].flatMap((id) => getPaymentAssetsForMerchant(assets, id));
  }
  const merchant = resolveRecipientMerchant(recipientInfo);
  // With no merchant known for the recipient, the choice isn't narrowed to one merchant.
  if (!merchant) return getSendableAssets(assets);
  return recipientInfo?.owner?.type === 'SUB_WALLET'
    ? getAssetsForSubWalletRecipient(assets, merchant.id)
    : getPaymentAssetsForMerchant(assets, merchant.id);
}

export type PayableCardGroup = {
  merchantId: string;
  merchantName: string;
  cards: TransferCard[];
};

/** The cards whose name or merchant holds the text, by merchant. */
export function groupPayableCards(
  cards: readonly TransferCard[],
  search: string,
): PayableCardGroup[] {
  const text = search.trim().toLowerCase();
  const groups = new Map<string, PayableCardGroup>();
  for (const card of cards) {
    const { merchantId, merchantName, name } = card;
    const isFound = [name, merchantName].some((each) => each?.toLowerCase().includes(text));
    // A blank search keeps every card, even one without any name to compare.
    if (text !== '' && !isFound) continue;
    const group = groups.get(merchantId) ?? { merchantId, merchantName, cards: [] };
    group.cards.push(card);
    groups.set(merchantId, group);
  }
  return [...groups.values()].sort((a, b) => compareTexts(a.merchantName, b.merchantName));
}
