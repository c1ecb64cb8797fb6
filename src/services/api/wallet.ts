/*
 * Requests for the wallet: transfers, orders, purchases, QR codes, transactions, the dropbox and
 * recovery contacts. Each function builds a path and options and leaves the sending to apiRequest.
 * Calls that start chain work wait up to CHAIN_TIMEOUT_MS and, for transfers and order payments,
 * answer with Accepted; getAsyncOperation then tells how the work goes on. If such an answer is
 * lost, verifyWalletOperation asks by the details of the payment instead. Functions that put a
 * value into the path are async, so an error thrown while building it reaches the caller as a
 * rejected promise.
 */
import type { MerchantReceiveQrPayload, UserReceiveQrPayload } from '@tavrin/shared-domain';

import { callerOptions, type Caller, type ContextCaller, contextOptions } from './caller';
import { apiRequest, CHAIN_TIMEOUT_MS } from './client';
import { pathSegment } from './pathSegment';
import { withFormQuery } from './query';
import type {
  Accepted,
  Address,
  AsyncOperation,
  Cents,
  ConsumerOrder,
  Display,
  DropboxItem,
  InventoryToken,
  Page,
  RecoveryConfig,
  WalletOperationVerification,
  WalletTransaction,
} from './types';

/** What a paying request carries beside its own content. */
export type Payment = {
  /** UUID made before the first attempt and used again on every retry. */
  idempotencyKey?: string;
  /** From the payment authorization step. */
  authorization?: string;
};

/**
 * The idempotency key travels in the body, the authorization as a separate request option. A retry
 * has to pass the same key as the first attempt, since none is made here; without one, the request
 * carries nothing that marks it as a repeat.
 */
export const transferToken = async (
  transfer: { tokenAddress: Address; toAddress: Address; amount: Display },
  { idempotencyKey, authorization }: Payment = {},
  caller?: ContextCaller,
) =>
  apiRequest<Accepted>(`/tokens/${pathSegment(transfer.tokenAddress)}/transfer`, {
    ...contextOptions(caller),
    method: 'POST',
    body: { toAddress: transfer.toAddress, amount: transfer.amount, idempotencyKey },
    paymentAuthorization: authorization,
    timeout: CHAIN_TIMEOUT_MS,
  });

/**
 * Creates the order without paying it, so it takes no authorization; consumerPayOrder does that
 * with the order's id. The body is written out field by field, so extra properties on the object
 * passed in are not sent.
 */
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

/**
 * Takes no idempotency key, as the order id in the path already names what is being paid. The
 * answer only says that the payment was accepted.
 */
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

/**
 * What a caller must keep about a payment to ask for its outcome later. The idempotency key is
 * required and the operation id is not, since the key exists before the first attempt.
 */
export type WalletOperation = {
  kind: 'TRANSFER' | 'ORDER_PAYMENT';
  idempotencyKey: string;
  tokenAddress: Address;
  /**
   * In hundredths, unlike the Display that transferToken takes: a transfer of "12.50" is looked up
   * as "1250".
   */
  amountCents: Cents;
  sourceAddress: Address;
  targetAddress: Address;
  /** Asked only for order payments. */
  orderId?: string;
  /**
   * Missing when the answer that would have brought it never arrived.
   */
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

/** What a merchant says of a Token that it issued, with the discounts for buying it locked. */
export const getIssuedToken = async (tokenAddress: Address, caller?: ContextCaller) =>
  apiRequest<InventoryToken>(`/tokens/${pathSegment(tokenAddress)}`, contextOptions(caller));

/** The server knows purchases by no key: a repeated request may buy again. */
export const discountPurchase = async (
  { tokenAddress, amount, lockDays }: { tokenAddress: Address; amount: string; lockDays: number },
  caller?: Caller,
) =>
  apiRequest<Partial<Accepted>>(`/tokens/${pathSegment(tokenAddress)}/discount-purchase`, {
    ...callerOptions(caller),
    method: 'POST',
    body: { amount, lockDays },
    timeout: CHAIN_TIMEOUT_MS,
  });

/**
 * The context has to be the one the operation was started for; useAsyncOperation passes on the
 * contextId it was given. Each call asks once, and repeating it is left to the caller.
 */
export const getAsyncOperation = async (operationId: string, contextId?: string | null) =>
  apiRequest<AsyncOperation>(
    `/operations/${pathSegment(operationId)}`,
    contextOptions({ contextId }),
  );

/** The Tokens that the merchant of the caller's context issued. */
export const listMerchantTokens = (
  { page = 1, pageSize = 20, transferableOnly = false } = {},
  caller?: ContextCaller,
) =>
  apiRequest<Page<InventoryToken>>(
    withFormQuery('/tokens', {
      page,
      pageSize,
      transferableOnly: transferableOnly ? 'true' : undefined,
    }),
    contextOptions(caller),
  );

/**
 * Unlike the merchant code below, it takes no token or amount, just the context that is to
 * receive.
 */
export const getReceiveQR = (contextId?: string | null) =>
  apiRequest<UserReceiveQrPayload>('/payments/qr/receive', contextOptions({ contextId }));

/**
 * Token and amount are both optional, and without a request an empty object is sent, so a code can
 * be asked for with neither fixed.
 */
export const generateMerchantQR = (
  request: { tokenAddress?: Address; amount?: Display } = {},
  contextId?: string | null,
) =>
  apiRequest<MerchantReceiveQrPayload>('/payments/qr/merchant', {
    ...contextOptions({ contextId }),
    method: 'POST',
    body: request,
  });

/** The wallet behind a scanned public id. */
export const resolveConsumerQr = (publicId: string) =>
  apiRequest<{ walletAddress: Address }>('/payments/qr/resolve-consumer', {
    method: 'POST',
    body: { publicId },
  });

/**
 * Spaces around the search text are cut, so " tea " asks for "tea" and blanks alone count as an
 * empty search. The defaults fill in for undefined, not for null.
 */
export const getUserTransactions = (
  { page = 1, pageSize = 20, search = '' } = {},
  caller?: ContextCaller,
) =>
  apiRequest<Page<WalletTransaction>>(
    withFormQuery('/transactions', { page, pageSize, search: search.trim() }),
    contextOptions(caller),
  );

/**
 * Answers with a list, since one hash can belong to several records. It takes a plain caller
 * instead of a context.
 */
export const getPersonalTransactionsByHash = async (txHash: string, caller?: Caller) =>
  apiRequest<WalletTransaction[]>(`/transactions/${pathSegment(txHash)}`, callerOptions(caller));

/**
 * Page and pageSize have no defaults here: a missing value or 0 turns into undefined. The
 * readThrough of the answer is the mark to hand to markDropboxRead.
 */
export const getDropboxItems = (
  filter: { status?: DropboxItem['claimStatus']; page?: number; pageSize?: number } = {},
) =>
  apiRequest<Page<DropboxItem> & { readThrough?: string }>(
    withFormQuery('/dropbox', {
      status: filter.status,
      page: filter.page || undefined,
      pageSize: filter.pageSize || undefined,
    }),
  );

/** What came up to this mark counts as seen. The first page of the items brings the mark. */
export const markDropboxRead = (through: string, caller?: Caller) =>
  apiRequest<unknown>('/push/dropbox/read', {
    ...callerOptions(caller),
    method: 'POST',
    body: { through },
  });

/** Code 0: claimed. Code 202: accepted, and still on its way. */
export const claimDropboxItem = async (itemId: string, caller?: Caller) =>
  apiRequest<unknown>(`/dropbox/${pathSegment(itemId)}/claim`, {
    ...callerOptions(caller),
    method: 'POST',
    timeout: CHAIN_TIMEOUT_MS,
  });

/**
 * Like the three calls below, it takes no caller and names no context.
 */
export const getRecoveryConfig = () => apiRequest<RecoveryConfig>('/recovery/config');

/**
 * Sends the contacts and the threshold in one request, so the server gets both together.
 */
export const setupRecovery = (
  contacts: { address: Address; nickname: string }[],
  threshold: number,
) =>
  apiRequest<RecoveryConfig>('/recovery/setup', { method: 'POST', body: { contacts, threshold } });

/**
 * Sends one contact and no threshold; the threshold now in force can be read from the answer.
 */
export const addRecoveryContact = (address: Address, nickname: string) =>
  apiRequest<RecoveryConfig>('/recovery/contacts', { method: 'POST', body: { address, nickname } });

/**
 * The address goes into the path and the request has no body, so it passes through pathSegment
 * first.
 */
export const removeRecoveryContact = async (address: Address) =>
  apiRequest<RecoveryConfig>(`/recovery/contacts/${pathSegment(address)}`, { method: 'DELETE' });
