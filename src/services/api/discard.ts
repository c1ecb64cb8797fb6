import { callerOptions, type Caller } from './caller';
import { apiRequest, CHAIN_TIMEOUT_MS } from './client';
import type { Payment } from './orders';
import { pathSegment } from './pathSegment';
import { withFormQuery } from './query';
import type { Accepted, Cursor, DiscardHistoryItem, DiscardIntent, DiscardQuote } from './types';

/** Whether Tokens can be given back to their issuers at all just now. */
export const getDiscardStatus = () => apiRequest<{ available: boolean }>('/discard/status');

/** What would leave the wallet if the Token were given back now. */
export const getDiscardQuote = async (tokenAddress: string) =>
  apiRequest<DiscardQuote>(`/discard/quote/${pathSegment(tokenAddress)}`);

export type DiscardConfirmation = Pick<
  DiscardQuote,
  'tokenAddress' | 'amount' | 'collectorAddress' | 'network' | 'chainId'
> & { idempotencyKey: string };

export const confirmDiscard = (
  confirmation: DiscardConfirmation,
  { authorization }: Pick<Payment, 'authorization'> = {},
  caller?: Caller,
) => {
  const { tokenAddress, amount, idempotencyKey, collectorAddress, network, chainId } = confirmation;
  return apiRequest<Partial<Accepted>>('/discard/confirm', {
    ...callerOptions(caller),
    method: 'POST',
    body: { tokenAddress, amount, idempotencyKey, collectorAddress, network, chainId },
    paymentAuthorization: authorization,
    timeout: CHAIN_TIMEOUT_MS,
  });
};

/** What became of a Token that was to be given back; null when the server never heard of it. */
export const getDiscardIntent = async (idempotencyKey: string) =>
  apiRequest<DiscardIntent | null>(`/discard/intents/${pathSegment(idempotencyKey)}`);

export const listDiscardHistory = (cursor?: string) =>
  apiRequest<Cursor<DiscardHistoryItem>>(withFormQuery('/discard/history', { cursor }));
