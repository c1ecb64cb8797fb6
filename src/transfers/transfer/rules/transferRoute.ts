import { isWalletAddress, Q7X_CHAIN_CONFIG } from '@tavrin/shared-domain';

import type { RouteParameters } from '@/platform/routes';

import { isPositiveUint256 } from '../../form/isPositiveUint256';

/** What the address of the page asks for. */
export type TransferRoute = {
  /** The page goes on as the same form as long as this stays the same. */
  key: string;
  recipient?: string;
  contractAddress?: string;
  /** The friend in whose chat the page was opened. */
  chat?: { roomId: string; peerUserId?: string; title: string; isGift: boolean };
  /** A payment link, which fixes Token and amount. */
  request?: { amountBaseUnits: string; chainId?: string; isValid: boolean };
  /** The form has just changed to another of the person's wallets. */
  isSourceSwitch: boolean;
};

export function readTransferRoute(parameters: RouteParameters<'/transfer'>): TransferRoute {
  const { fromChatRoomId, peerUserId, recipient, contractAddress } = parameters;
  const { requestedAmountBaseUnits: amountBaseUnits, chainId, gift, sourceSwitch } = parameters;
  const isValid =
    isWalletAddress(contractAddress) &&
    isWalletAddress(recipient) &&
    chainId === String(Q7X_CHAIN_CONFIG.chainId) &&
    isPositiveUint256(amountBaseUnits ?? '');
  return {
    key: JSON.stringify(
      [
        fromChatRoomId,
        peerUserId,
        recipient,
        contractAddress,
        amountBaseUnits,
        chainId,
        gift,
        sourceSwitch,
      ].map((value) => value ?? null),
    ),
    recipient: recipient ?? undefined,
    contractAddress: contractAddress || undefined,
    chat: fromChatRoomId
      ? {
          roomId: fromChatRoomId,
          peerUserId: peerUserId || undefined,
          title: parameters.fromChatTitle ?? '',
          isGift: gift === '1',
        }
      : undefined,
    request: amountBaseUnits
      ? { amountBaseUnits, chainId: chainId ?? undefined, isValid }
      : undefined,
    isSourceSwitch: sourceSwitch === '1',
  };
}
