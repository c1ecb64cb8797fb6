import {
  type Erc681TransferQr,
  type MerchantReceiveQrPayload,
  Q7X_CHAIN_CONFIG,
} from '@tavrin/shared-domain';

import { openRoute } from '@/platform/navigation';

/** A merchant's receive code may fix the Token and the amount. */
export const openMerchantPayment = (code: MerchantReceiveQrPayload) =>
  openRoute('/send-confirm', {
    walletAddress: code.walletAddress,
    tokenAddress: code.tokenAddress ?? '',
    amount: code.amount ?? '',
  });

/** A transfer link fixes everything. One that names no chain means ours. */
export const openTransferRequest = (link: Erc681TransferQr) =>
  openRoute('/transfer', {
    recipient: link.recipient,
    contractAddress: link.tokenAddress,
    requestedAmountBaseUnits: link.amountBaseUnits,
    chainId: link.chainId ?? String(Q7X_CHAIN_CONFIG.chainId),
  });
