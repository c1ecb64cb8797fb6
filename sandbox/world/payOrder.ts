import type { World } from './createWorld';
import { countTowardsMembership } from './memberships';
import { moveValue } from './moveValue';
import type { Order } from './records';
import { finishTicketOrder } from './tickets';

/** Pays an order out of the wallet that it was made for; what was ordered follows the payment. */
export function payOrder(world: World, order: Order) {
  const { userId: accountId, merchantId, cents } = order;
  const operation = moveValue(world, {
    type: 'ORDER_PAYMENT',
    token: world.tokens.get(order.tokenAddress)!,
    cents,
    from: order.sourceWallet,
    to: order.targetWallet,
    entityId: order.id,
    actorId: accountId,
    onSucceeded() {
      order.status = 'PAID';
      countTowardsMembership(world, { accountId, merchantId, cents });
      finishTicketOrder(world, order);
    },
    onFailed() {
      order.status = 'FAILED';
    },
  });
  order.status = 'PAYING';
  order.operationId = operation.id;
  return operation;
}
