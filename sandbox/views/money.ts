/*
 * Shapes operations, transactions and orders for the API. walletTransaction joins a row with its
 * token, the faces of both wallets and an optional notice, while the others copy from a single
 * record. Amounts in walletTransaction are formatted for reading, but consumerOrder keeps them in
 * cents.
 */
import type {
  Accepted,
  AsyncOperation,
  ConsumerOrder,
  WalletTransaction,
} from '@/services/api/types';

import { display } from '../world/amounts';
import type { World } from '../world/createWorld';
import type { Operation, Order, Transaction } from '../world/records';
import { faceOfWallet } from '../world/wallets';

/**
 * A shorter receipt than asyncOperation: the id is called operationId, and neither the type nor
 * the error message is passed on.
 */
export const accepted = ({ id, status, entityId, entityType, txHash }: Operation): Accepted => ({
  operationId: id,
  status,
  entityId,
  entityType,
  txHash,
});

export const asyncOperation = (operation: Operation): AsyncOperation => ({
  id: operation.id,
  type: operation.type,
  status: operation.status,
  entityId: operation.entityId,
  entityType: operation.entityType,
  errorMessage: operation.errorMessage,
  txHash: operation.txHash,
});

export function walletTransaction(world: World, row: Transaction): WalletTransaction {
  const token = world.tokens.get(row.tokenAddress)!;
  const from = faceOfWallet(world, row.fromWallet);
  const to = faceOfWallet(world, row.toWallet);
  const notice = world.notices.get(row.noticeId ?? '');
  // The balance is tested against undefined, not for truth, so 0 cents left is still sent. A
  // notice without readAt goes out with null, and without a notice the key is absent.
  return {
    id: row.id,
    txHash: row.txHash,
    type: row.type,
    direction: row.direction,
    status: row.status,
    businessAction: row.businessAction,
    amount: display(row.cents, token.type),
    ...(row.balanceAfterCents !== undefined && {
      balanceAfter: display(row.balanceAfterCents, token.type),
    }),
    createdAt: row.createdAt,
    fromAddress: row.fromWallet,
    fromNickname: from.name,
    fromAvatarUrl: from.pictureUrl,
    toAddress: row.toWallet,
    toNickname: to.name,
    toAvatarUrl: to.pictureUrl,
    failureMessage: row.failureMessage,
    token: {
      name: token.name,
      symbol: token.symbol,
      tokenType: token.type,
      contractAddress: token.id,
    },
    ...(notice && { notice: { id: notice.id, readAt: notice.readAt ?? null } }),
  };
}

/**
 * The amount is the cents as text: 1250 becomes "1250", not "12.50".
 */
export const consumerOrder = (order: Order): ConsumerOrder => ({
  id: order.id,
  userId: order.userId,
  merchantId: order.merchantId,
  requestFingerprint: order.requestFingerprint,
  idempotencyKey: order.idempotencyKey,
  tokenAddress: order.tokenAddress,
  amount: String(order.cents),
  targetWalletAddress: order.targetWallet,
  paymentChannel: order.paymentChannel,
});
