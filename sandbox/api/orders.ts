/*
 * Takes a payment to a merchant from order to answer. createOrder fixes the amount, the token and
 * both wallets; pay later moves the money on the strength of that stored order and ignores the
 * request's body; verifyOperation lets a client ask afterwards what happened. The order belongs to
 * the caller's account, while the money comes from the wallet of actingFor. Creating with the same
 * key and paying the same order can be repeated without starting a second payment, unless the
 * first one failed.
 */
import type { WalletOperationVerification } from '@/services/api/types';

import { refuse } from '../http/refuse';
import { accepted, consumerOrder } from '../views/money';
import { parseAmount } from '../world/amounts';
import type { World } from '../world/createWorld';
import { operationByKey } from '../world/findOperation';
import { digest, newId } from '../world/ids';
import { checkMerchantPayment, checkPayer } from '../world/merchantPayments';
import { spendAuthorization } from '../world/paymentAuthorization';
import { payOrder } from '../world/payOrder';
import type { Account } from '../world/records';
import { checkHold } from '../world/tickets';
import { ownerOfWallet } from '../world/wallets';
import { findToken } from './assets';
import { type Call, forAccounts } from './call';
import { optionalText, text } from './fields';
import { findMerchant } from './merchants';

/**
 * Keys are chosen by clients, so they count per account: two people may use the same one without
 * meeting each other's orders.
 */
const orderByKey = (world: World, account: Account, key: string | undefined) =>
  key === undefined
    ? undefined
    : world.orders.find((one) => one.idempotencyKey === key && one.userId === account.id);

/** The wallet that gets the money: the merchant's own unless its code names one of its others. */
function receivingWallet(world: World, merchantId: string, target: string | undefined) {
  const merchant = findMerchant(world, merchantId);
  if (target === undefined) return merchant.wallet;
  // The address comes from the client, so it is accepted only if it belongs to the very merchant
  // being paid; otherwise money could go to a wallet unrelated to the order.
  const owner = ownerOfWallet(world, target);
  return owner?.kind === 'merchant' && owner.merchant.id === merchantId
    ? target
    : refuse(400, 'payment receiver is no longer available');
}

function createOrder({ world, account, actingFor, body, request }: Call) {
  const ownKey = optionalText(body, 'idempotencyKey');
  const earlier = orderByKey(world, account, ownKey);
  // A repeated request gets the first order back before the rest of its body is read, so nothing
  // is checked or stored anew.
  if (earlier) return consumerOrder(earlier);

  const merchantId = text(body, 'merchantId');
  const token = findToken(world, text(body, 'tokenAddress'));
  const cents = parseAmount(body.amount);
  const target = optionalText(body, 'targetWalletAddress');
  const targetWallet = receivingWallet(world, merchantId, target);
  checkPayer(actingFor, merchantId);
  if (token.merchantId !== merchantId) refuse(400, 'token cannot be redeemed');
  checkMerchantPayment(world, token, cents);
  // An order without a key of its own gets a generated one, and hasOwnKey remembers the difference
  // because pay treats such orders more leniently. The fingerprint is taken from the raw bytes of
  // the request. The channel is 'QR' as soon as a target wallet was named, even if it is the
  // merchant's main one.
  return consumerOrder(
    world.orders.put({
      id: newId(),
      userId: account.id,
      merchantId,
      requestFingerprint: `v1:${digest(request.bytes.toString())}`,
      idempotencyKey: ownKey ?? newId(),
      hasOwnKey: ownKey !== undefined,
      tokenAddress: token.id,
      cents,
      sourceWallet: actingFor.wallet,
      targetWallet,
      paymentChannel: target === undefined ? 'ORDER' : 'QR',
      status: 'CREATED',
      createdAt: world.clock.isoNow(),
    }),
  );
}

function pay({ world, account, request }: Call, orderId: string) {
  const order = world.orders.get(orderId);
  // Covers both a missing order and somebody else's, with the same answer.
  if (order?.userId !== account.id) return refuse(404, 'Order not found');
  const current = world.operations.get(order.operationId ?? '');
  // A second call returns the running or finished operation and doesn't pay twice. An order that
  // has failed goes on and may be tried again.
  if (current && order.status !== 'FAILED') return accepted(current);

  // Things may have changed since the order was created, so the payment is checked again. This
  // comes before the authorization, so an order that is refused here never gets as far as spending
  // it.
  checkHold(world, order);
  checkMerchantPayment(world, findToken(world, order.tokenAddress), order.cents);
  // The terms come from the stored order, so the authorization has to fit what was ordered. Cents
  // become a decimal text: 1250 is '12.50'.
  spendAuthorization(world, account, {
    text: request.headers['x-payment-authorization'],
    request: {
      kind: 'ORDER_PAYMENT',
      key: order.id,
      tokenAddress: order.tokenAddress,
      target: order.targetWallet,
      amount: (order.cents / 100).toFixed(2),
    },
    mayBeUnnamed: !order.hasOwnKey,
  });
  return accepted(payOrder(world, order));
}

/** What became of a payment whose answer may have been lost. */
function verifyOperation({ world, account, query }: Call): WalletOperationVerification {
  // Payments of orders are found through the order's key, other operations by their own key; both
  // lookups are bound to the caller's account.
  const isOrder = query.kind === 'ORDER_PAYMENT';
  const order = isOrder ? orderByKey(world, account, query.idempotencyKey) : undefined;
  const operation = isOrder
    ? world.operations.get(order?.operationId ?? '')
    : operationByKey(world, account, query.idempotencyKey);
  // An operation that has no source wallet can't be verified as a payment and is answered like an
  // unknown one.
  if (!operation?.fromWallet) return { verified: false };

  const found: Record<string, string> = {
    operationId: operation.id,
    tokenAddress: operation.tokenAddress,
    amountCents: String(operation.cents),
    sourceAddress: operation.fromWallet,
    targetAddress: operation.toWallet,
    ...(order && { orderId: order.id }),
  };
  // Details that the client leaves out aren't compared, but those it sends must agree. For 1250
  // cents, amountCents=1250 fits and amountCents=1300 does not. The query is lower-cased and the
  // stored value isn't, so ids and addresses must be stored in lower case.
  const fits = Object.entries(found).every(
    ([name, value]) => !query[name] || query[name].toLowerCase() === value,
  );
  // A mismatch gets the same answer as an unknown key, without saying which detail was different.
  if (!fits) return { verified: false };
  return {
    verified: true,
    operationId: operation.id,
    status: operation.status,
    tokenAddress: operation.tokenAddress,
    amountCents: String(operation.cents),
    sourceAddress: operation.fromWallet,
    targetAddress: operation.toWallet,
    ...(order && { orderId: order.id }),
  };
}

export const orders = forAccounts({
  'POST /orders/consumer/create': createOrder,
  'POST /orders/:orderId/consumer-pay': pay,
  'GET /consumer/wallet/operations/verify': verifyOperation,
});
