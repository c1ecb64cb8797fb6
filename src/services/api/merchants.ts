/*
 * Reads merchants, their airdrops and feed, and searches merchants and tokens. Lists of merchants
 * and tokens are asked for by page number, starting at 1, while airdrops and the feed go on from a
 * cursor. The first two functions take a ContextCaller and pass it through contextOptions; the
 * others that take a caller use callerOptions.
 */
import { type Caller, callerOptions, type ContextCaller, contextOptions } from './caller';
import { apiRequest } from './client';
import { pathSegment } from './pathSegment';
import { withFormQuery, withQuery } from './query';
import type {
  Address,
  ConsumerMerchant,
  Cursor,
  DiscoverMerchant,
  DiscoverToken,
  MerchantAirdrop,
  MerchantFeedEntry,
  Page,
} from './types';

export const getConsumerMerchants = (page = 1, pageSize = 50, caller?: ContextCaller) =>
  apiRequest<Page<ConsumerMerchant>>(
    withQuery('/consumer/merchants', { page, pageSize }),
    contextOptions(caller),
  );

export const getConsumerMerchantDetail = async (merchantId: string, caller?: ContextCaller) =>
  apiRequest<ConsumerMerchant>(
    `/consumer/merchants/${pathSegment(merchantId)}`,
    contextOptions(caller),
  );

export const getMerchantAirdrops = async (
  merchantId: string,
  { cursor, tokenAddress }: { cursor?: string; tokenAddress?: Address } = {},
  caller?: Caller,
) =>
  apiRequest<Cursor<MerchantAirdrop>>(
    withFormQuery(`/consumer/merchants/${pathSegment(merchantId)}/airdrops`, {
      cursor,
      tokenAddress,
    }),
    callerOptions(caller),
  );

/**
 * Both ids are encoded separately, and an empty one of either rejects, so the request can't end up
 * at the list of airdrops.
 */
export const getIssuerAirdropDetail = async (
  merchantId: string,
  airdropId: string,
  caller?: Caller,
) =>
  apiRequest<MerchantAirdrop>(
    `/consumer/merchants/${pathSegment(merchantId)}/airdrops/${pathSegment(airdropId)}`,
    callerOptions(caller),
  );

/**
 * The view is fixed; callers choose only where the feed goes on.
 */
export const getMerchantFeed = async (merchantId: string, cursor?: string, caller?: Caller) =>
  apiRequest<Cursor<MerchantFeedEntry>>(
    withQuery(`/consumer/merchants/${pathSegment(merchantId)}/feed`, { view: 'assets', cursor }),
    callerOptions(caller),
  );

export const discoverMerchants = (page = 1, pageSize = 20) =>
  apiRequest<Page<DiscoverMerchant>>(withQuery('/discover/merchants', { page, pageSize }));

/**
 * Uses the same path as discoverMerchants, with a search text added. To give a caller and keep the
 * defaults, pass undefined for both numbers: that asks for page 1 with 20 entries.
 */
export const searchMerchants = (search: string, page = 1, pageSize = 20, caller?: Caller) =>
  apiRequest<Page<DiscoverMerchant>>(
    withQuery('/discover/merchants', { search, page, pageSize }),
    callerOptions(caller),
  );

export const searchTokens = (search: string, page = 1, pageSize = 20, caller?: Caller) =>
  apiRequest<Page<DiscoverToken>>(
    withQuery('/discover/tokens', { search, page, pageSize }),
    callerOptions(caller),
  );
