/*
 * Reads a person's assets and cards, and asks for a balance to be brought up to date. The reads
 * can be made for a given caller; the sync takes none.
 */
import { type Caller, callerOptions, type ContextCaller, contextOptions } from './caller';
import { apiRequest, CHAIN_TIMEOUT_MS } from './client';
import { pathSegment } from './pathSegment';
import { withQuery } from './query';
import type { Address, ConsumerAssetDetail, ConsumerCard, EffectiveAsset } from './types';

/**
 * The source is fixed to "personal"; a merchant is optional.
 */
export const getConsumerAssets = (merchantId?: string, caller?: Caller) =>
  apiRequest<EffectiveAsset[]>(
    withQuery('/consumer/assets', { source: 'personal', merchantId }),
    callerOptions(caller),
  );

export const getConsumerAssetDetail = async (tokenAddress: Address, caller?: Caller) =>
  apiRequest<ConsumerAssetDetail>(
    `/consumer/assets/${pathSegment(tokenAddress)}?source=personal`,
    callerOptions(caller),
  );

/** One Token's card, held or not. */
export const getConsumerCardDetail = async (tokenAddress: Address, caller?: ContextCaller) =>
  apiRequest<ConsumerCard>(`/consumer/cards/${pathSegment(tokenAddress)}`, contextOptions(caller));

/**
 * Has a timeout of its own, the one meant for chain work. The answer is typed as unknown, so a
 * caller must check it before reading anything from it.
 */
export const syncConsumerBalance = (tokenAddress: Address) =>
  apiRequest<unknown>('/consumer/balances/sync', {
    method: 'POST',
    body: { tokenAddress },
    timeout: CHAIN_TIMEOUT_MS,
  });
