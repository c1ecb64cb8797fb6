import { centsOf } from '@/i18n/amounts';
import type { Address } from '@/services/api/types';

import {
  normalizeWalletTransferDraft,
  type WalletTransferDraft,
} from '../../walletIntents/normalizeWalletTransferDraft';
import type { Transfer } from './judgeTransfer';

/**
 * The payment from the wallet that a filled-in form stands for. Null when the card can't pay this
 * recipient; fails with a `WalletTransferIntentError` when the parts don't fit each other.
 */
export function draftTransfer(
  { route, card, amount, recipient, origin, merchant }: Transfer,
  sourceAddress: Address,
): WalletTransferDraft | null {
  const isOwnCard = card?.contextId === 'personal';
  const isPayable = merchant ? merchant.id === card?.merchantId : origin === 'EXPLICIT';
  if (!card || !isOwnCard || !isPayable) return null;

  const amountCents = String(centsOf(amount));
  const unitCents = centsOf(card.usagePrice || card.faceValue || '');
  return normalizeWalletTransferDraft({
    kind: merchant ? 'ORDER_PAYMENT' : 'TRANSFER',
    recipientOrigin: origin,
    tokenAddress: card.contractAddress,
    sourceAddress,
    targetAddress: recipient,
    amountCents,
    merchantId: merchant?.id,
    unitCents: unitCents === null ? undefined : String(unitCents),
    locks: route.request && {
      tokenAddress: route.contractAddress ?? '',
      amountCents,
      chainId: route.request.chainId,
      amountBaseUnits: route.request.amountBaseUnits,
      decimals: card.decimals,
    },
  });
}
