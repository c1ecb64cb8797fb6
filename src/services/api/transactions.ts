/*
 * Looks up wallet addresses, follows operations, makes and resolves the payloads of payment QR
 * codes, and lists transactions. Some functions take a whole caller, others only a context id,
 * which they wrap for contextOptions themselves.
 */
import type { MerchantReceiveQrPayload, UserReceiveQrPayload } from '@tavrin/shared-domain';

import { type Caller, callerOptions, type ContextCaller, contextOptions } from './caller';
import { apiRequest } from './client';
import { pathSegment } from './pathSegment';
import { withFormQuery, withQuery } from './query';
import type {
  Address,
  AddressOwner,
  AsyncOperation,
  Display,
  Page,
  WalletTransaction,
} from './types';

/** Who holds a wallet address: a user, a merchant, one of its sub-wallets, or nobody known. */
export const lookupAddressOwner = (address: Address, caller?: Caller) =>
  apiRequest<{ address: Address; owner?: AddressOwner }>(
    withQuery('/address-lookup', { address }),
    callerOptions(caller),
  );

/**
 * One look at an operation that goes on at the server; whoever waits for its end must ask again.
 */
export const getAsyncOperation = async (operationId: string, contextId?: string | null) =>
  apiRequest<AsyncOperation>(
    `/operations/${pathSegment(operationId)}`,
    contextOptions({ contextId }),
  );

export const getReceiveQR = (contextId?: string | null) =>
  apiRequest<UserReceiveQrPayload>('/payments/qr/receive', contextOptions({ contextId }));

/**
 * Token and amount are both optional: called without a request, it still posts an empty object.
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
 * The search is trimmed first, so one of blanks only becomes empty and is left out: the defaults
 * give /transactions?page=1&pageSize=20. Blanks within it become "+".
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
 * Answers a list, as one hash may stand for several entries.
 */
export const getPersonalTransactionsByHash = async (txHash: string, caller?: Caller) =>
  apiRequest<WalletTransaction[]>(`/transactions/${pathSegment(txHash)}`, callerOptions(caller));
