import { type ContextCaller, contextOptions } from './caller';
import { apiRequest } from './client';
import { pathSegment } from './pathSegment';
import type { Accepted, Address, Display } from './types';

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
