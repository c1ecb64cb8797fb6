import { type Caller, callerOptions, type ContextCaller, contextOptions } from './caller';
import { apiRequest, CHAIN_TIMEOUT_MS } from './client';
import { pathSegment } from './pathSegment';
import { withFormQuery } from './query';
import type {
  Accepted,
  Address,
  Cents,
  ConsumerOrder,
  Display,
  WalletOperationVerification,
} from './types';

/** What a paying request carries beside its own content. */
export type Payment = {
  /** UUID made before the first attempt and used again on every retry. */
  idempotencyKey?: string;
  /** From the payment authorization step. */
  authorization?: string;
};

export const createConsumerOrder = (
  order: {
    merchantId: string;
    tokenAddress: Address;
    amount: Display;
    targetWalletAddress?: Address;
    idempotencyKey?: string;
    fiatAmount?: string;
  },
  caller?: ContextCaller,
) =>
  apiRequest<ConsumerOrder>('/orders/consumer/create', {
    ...contextOptions(caller),
    method: 'POST',
    body: {
      merchantId: order.merchantId,
      tokenAddress: order.tokenAddress,
      amount: order.amount,
      targetWalletAddress: order.targetWalletAddress,
      idempotencyKey: order.idempotencyKey,
      fiatAmount: order.fiatAmount,
    },
  });

export const consumerPayOrder = async (
  orderId: string,
  { authorization }: Pick<Payment, 'authorization'> = {},
  caller?: ContextCaller,
) =>
  apiRequest<Accepted>(`/orders/${pathSegment(orderId)}/consumer-pay`, {
    ...contextOptions(caller),
    method: 'POST',
    paymentAuthorization: authorization,
    timeout: CHAIN_TIMEOUT_MS,
  });

/** Answers as soon as the payment is recorded, so it waits no longer than other requests. */
export const payTicketOrder = async (
  tavrinOrderId: string,
  { authorization }: Pick<Payment, 'authorization'>,
  caller?: Caller,
) =>
  apiRequest<unknown>(`/orders/${pathSegment(tavrinOrderId)}/consumer-pay`, {
    ...callerOptions(caller),
    method: 'POST',
    paymentAuthorization: authorization,
  });

export type WalletOperation = {
  kind: 'TRANSFER' | 'ORDER_PAYMENT';
  idempotencyKey: string;
  tokenAddress: Address;
  amountCents: Cents;
  sourceAddress: Address;
  targetAddress: Address;
  /** Asked only for order payments. */
  orderId?: string;
  operationId?: string;
};

/** What became of a payment, also of one whose answer was lost. */
export const verifyWalletOperation = (operation: WalletOperation, caller?: Caller) =>
  apiRequest<WalletOperationVerification>(
    withFormQuery('/consumer/wallet/operations/verify', {
      kind: operation.kind,
      idempotencyKey: operation.idempotencyKey,
      tokenAddress: operation.tokenAddress,
      amountCents: operation.amountCents,
      sourceAddress: operation.sourceAddress,
      targetAddress: operation.targetAddress,
      orderId: operation.kind === 'ORDER_PAYMENT' ? operation.orderId : undefined,
      operationId: operation.operationId,
    }),
    callerOptions(caller),
  );
