import { type Caller, callerOptions, type ContextCaller, contextOptions } from './caller';
import { apiRequest, CHAIN_TIMEOUT_MS } from './client';
import type { Payment } from './orders';
import { pathSegment } from './pathSegment';
import { withFormQuery } from './query';
import type { Accepted, Address, Display, InventoryToken, Page } from './types';

export type ResolvedRecipient = {
  walletAddress: Address;
  /** Both are empty for a bare address that belongs to nobody known. */
  nickname: string;
  username: string;
};

/** Finds whom a public name, an e-mail address or a wallet address stands for. */
export const resolveRecipient = (identifier: string, caller: ContextCaller) =>
  apiRequest<ResolvedRecipient>('/tokens/resolve-recipient', {
    ...contextOptions(caller),
    method: 'POST',
    body: { identifier },
  });

export type TokenDistribution = {
  tokenAddress: Address;
  targetAddress: Address;
  amount: Display;
  /** 32 hexadecimal digits. The server distributes once for each key. */
  idempotencyKey: string;
};

/** Sends an amount from a merchant's wallet. */
export const distributeToken = async (
  { tokenAddress, targetAddress, amount, idempotencyKey }: TokenDistribution,
  caller: ContextCaller,
) =>
  apiRequest<Partial<Accepted>>(`/tokens/${pathSegment(tokenAddress)}/distributions`, {
    ...contextOptions(caller),
    method: 'POST',
    body: { targetAddress, amount, idempotencyKey },
  });

/** Whatever else the transfer holds is sent as well. */
export const transferToken = async (
  { tokenAddress, ...transfer }: { tokenAddress: Address; toAddress: Address; amount: Display },
  { idempotencyKey, authorization }: Payment = {},
  caller?: ContextCaller,
) =>
  apiRequest<Accepted>(`/tokens/${pathSegment(tokenAddress)}/transfer`, {
    ...contextOptions(caller),
    method: 'POST',
    body: { ...transfer, idempotencyKey },
    paymentAuthorization: authorization,
    timeout: CHAIN_TIMEOUT_MS,
  });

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
