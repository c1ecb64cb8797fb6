/*
 * Compares the server's answer to an order with the stored payment that asked for it, and reduces
 * it to the three fields that the record keeps. A difference in any compared field ends in
 * ORDER_BINDING_MISMATCH, before the order can become part of the record.
 */
import { isUuid, isWalletAddress } from '@tavrin/shared-domain';

import type { ConsumerOrder } from '@/services/api/types';

import { check } from './checks';
import { channelOf, type WalletTransferIntentRecord } from './walletIntentFormat';

/** What is kept of the server's order, once it is the one that was asked for in every point. */
export function orderFor(
  { draft, idempotencyKey }: WalletTransferIntentRecord,
  order: ConsumerOrder | undefined,
  userId: string,
): NonNullable<WalletTransferIntentRecord['order']> {
  const isBound =
    isUuid(order?.id) &&
    order.userId === userId &&
    order.idempotencyKey === idempotencyKey &&
    order.merchantId === draft.merchantId &&
    /^v1:[a-f0-9]{64}$/.test(order.requestFingerprint) &&
    isWalletAddress(order.tokenAddress) &&
    order.tokenAddress.toLowerCase() === draft.tokenAddress &&
    order.amount === draft.amountCents && // asked for as "12.50", answered as "1250"
    order.paymentChannel === channelOf(draft) &&
    isWalletAddress(order.targetWalletAddress);
  check(isBound, 'ORDER_BINDING_MISMATCH');

  // In lower case like the addresses of the draft; a stored record with any other spelling would
  // be refused when read.
  const targetAddress = order.targetWalletAddress.toLowerCase();
  // Only a payment to the default issuer may end at another wallet than the draft names, and even
  // then not at the payer's own.
  const mayDiffer = draft.recipientOrigin === 'DEFAULT_ISSUER';
  check(
    targetAddress !== draft.sourceAddress && (mayDiffer || targetAddress === draft.targetAddress),
    'ORDER_BINDING_MISMATCH',
  );
  return { id: order.id, targetAddress, channel: order.paymentChannel };
}
