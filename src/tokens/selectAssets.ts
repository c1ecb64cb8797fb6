import type { EffectiveAsset } from '@/services/api/types';

import { nowInSeconds } from './nowInSeconds';

export type MerchantGroup = {
  merchant: EffectiveAsset['merchant'];
  tokenBalances: EffectiveAsset[];
};

/** `blockReason` says why the Token can't pay here; such Tokens are listed all the same. */
export type PaymentAsset = EffectiveAsset & { blockReason: 'NOT_REDEEMABLE' | null };

/** One group for each merchant, in the order in which the merchants first appear. */
export function groupEffectiveAssetsByMerchant(assets: readonly EffectiveAsset[]): MerchantGroup[] {
  const groups = new Map<string, MerchantGroup>();
  for (const asset of assets) {
    const { merchant } = asset;
    const group = groups.get(merchant.id) ?? { merchant, tokenBalances: [] };
    group.tokenBalances.push(asset);
    groups.set(merchant.id, group);
  }
  return [...groups.values()];
}

/** What may be transferred to somebody or given in the chat. */
export const getSendableAssets = (assets: readonly EffectiveAsset[]): EffectiveAsset[] =>
  assets.filter(
    (asset) =>
      isSpendable(asset) && asset.allowedActions?.canTransfer && asset.token.transferable === true,
  );

/** What can pay this merchant, Tokens that it doesn't redeem included. */
export const getPaymentAssetsForMerchant = (
  assets: readonly EffectiveAsset[],
  merchantId: string,
): PaymentAsset[] =>
  assets
    .filter((asset) => asset.merchant.id === merchantId && isSpendable(asset))
    .map((asset) => ({
      ...asset,
      blockReason: asset.allowedActions?.canRedeem ? null : 'NOT_REDEEMABLE',
    }));

/** A merchant's sub-wallet takes what the merchant takes. */
export const getAssetsForSubWalletRecipient = getPaymentAssetsForMerchant;

/** The server alone says what has expired: a passed `expiryTime` doesn't stop a payment here. */
const isSpendable = ({ source, token, balance }: EffectiveAsset) =>
  source.type === 'PERSONAL' &&
  Number.parseFloat(balance) > 0 &&
  !token.isExpired &&
  (token.unlockTime ?? 0) <= nowInSeconds();
