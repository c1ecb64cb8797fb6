/*
 * Covers what a consumer's screens ask of the server: profile, assets, cards, merchants,
 * discovery, campaigns, place suggestions and push registration. Each function builds a path and
 * hands it to apiRequest, which adds the headers and judges the answer. A caller's token frees a
 * request from the account screens; without one it fails as soon as they show another account.
 * Functions taking a ContextCaller can also act for a merchant's wallet.
 */
import { callerOptions, type Caller, type ContextCaller, contextOptions } from './caller';
import { apiRequest, CHAIN_TIMEOUT_MS } from './client';
import { pathSegment } from './pathSegment';
import { withFormQuery, withQuery } from './query';
import type {
  Accepted,
  Address,
  AddressOwner,
  Campaign,
  CampaignParticipation,
  ConsumerAssetDetail,
  ConsumerCard,
  ConsumerMerchant,
  ConsumerProfile,
  Cursor,
  DiscoverMerchant,
  DiscoverToken,
  EffectiveAsset,
  MerchantAirdrop,
  MerchantFeedEntry,
  Page,
  RecommendationItem,
} from './types';

/**
 * A base URL from the caller's environment wins over baseUrl, which in turn wins over the current
 * server's.
 */
export const getConsumerProfile = (caller?: Caller & { baseUrl?: string }) =>
  apiRequest<ConsumerProfile>('/consumer/profile', {
    ...callerOptions(caller),
    baseUrl: caller?.baseUrl,
  });

/**
 * Undefined fields don't reach the server, but null does: { a: undefined, b: null } is sent as
 * {"b":null}. Pass null only where a value is meant to be emptied.
 */
export const updateConsumerProfile = (
  changes: Partial<Omit<ConsumerProfile, 'id' | 'email' | 'locale'>>,
  caller?: Caller & { baseUrl?: string },
) =>
  apiRequest<ConsumerProfile>('/consumer/profile', {
    ...callerOptions(caller),
    baseUrl: caller?.baseUrl,
    method: 'PUT',
    body: changes,
  });

export const getConsumerProfileQr = () => apiRequest<{ id: string }>('/consumer/profile/qr');

/**
 * This path isn't among the public ones, so a 401 here is handled as a refused token and not as a
 * wrong password.
 */
export const closeConsumerAccount = (password: string, caller?: Caller) =>
  apiRequest<unknown>('/consumer/account/close', {
    ...callerOptions(caller),
    method: 'POST',
    body: { password },
  });

/** Who holds a wallet address: a user, a merchant, one of its sub-wallets, or nobody known. */
export const lookupAddressOwner = (address: Address, caller?: Caller) =>
  apiRequest<{ address: Address; owner?: AddressOwner }>(
    withQuery('/address-lookup', { address }),
    callerOptions(caller),
  );

/**
 * The source is fixed to personal, hence a plain Caller without a context. The data is a bare
 * list, from which apiRequest drops null entries.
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
 * Gets the long limit of 120 s, since the default of 15 s would give up on a slow sync.
 */
export const syncConsumerBalance = (tokenAddress: Address) =>
  apiRequest<unknown>('/consumer/balances/sync', {
    method: 'POST',
    body: { tokenAddress },
    timeout: CHAIN_TIMEOUT_MS,
  });

/**
 * A missing contextId becomes "personal", for which no context header is sent. With "merchant:7"
 * and a token, the request carries X-Tavrin-Context-Id: merchant:7.
 */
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

/**
 * The filters default to an empty object, so undefined can stand in their place when only a caller
 * is to be given.
 */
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

export const getIssuerAirdropDetail = async (
  merchantId: string,
  airdropId: string,
  caller?: Caller,
) =>
  apiRequest<MerchantAirdrop>(
    `/consumer/merchants/${pathSegment(merchantId)}/airdrops/${pathSegment(airdropId)}`,
    callerOptions(caller),
  );

export const getMerchantFeed = async (merchantId: string, cursor?: string, caller?: Caller) =>
  apiRequest<Cursor<MerchantFeedEntry>>(
    withQuery(`/consumer/merchants/${pathSegment(merchantId)}/feed`, { view: 'assets', cursor }),
    callerOptions(caller),
  );

/**
 * regionMode comes beside the items in the same answer and applies to the answer, not to a single
 * item.
 */
export const getWalletRecommendations = (cursor?: string, caller?: Caller) =>
  apiRequest<Cursor<RecommendationItem> & { regionMode: 'REGIONAL' | 'GLOBAL' }>(
    withQuery('/consumer/wallet/recommendations', { cursor }),
    callerOptions(caller),
  );

export const discoverMerchants = (page = 1, pageSize = 20) =>
  apiRequest<Page<DiscoverMerchant>>(withQuery('/discover/merchants', { page, pageSize }));

/**
 * Asks the same path as discoverMerchants, with a search text added and a caller allowed.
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

export const getActiveCampaigns = (page = 1, pageSize = 20) =>
  apiRequest<Page<Campaign>>(withQuery('/campaigns/active', { page, pageSize }));

export const getCampaignDetail = async (campaignId: string) =>
  apiRequest<Campaign>(`/campaigns/${pathSegment(campaignId)}`);

export const joinCampaign = async (campaignId: string) =>
  apiRequest<unknown>(`/campaigns/${pathSegment(campaignId)}/join`, { method: 'POST' });

/**
 * A POST that may take up to 120 s. After a timeout the outcome is unknown, so read the state
 * again before telling the user that it failed.
 */
export const claimCoupon = async (campaignId: string) =>
  apiRequest<Partial<Accepted>>(`/campaigns/${pathSegment(campaignId)}/claim`, {
    method: 'POST',
    timeout: CHAIN_TIMEOUT_MS,
  });

/** `pageSize` in the answer: how many the server puts on a page, whatever was asked for. */
export const getUserCampaigns = (page = 1, pageSize = 20) =>
  apiRequest<Page<CampaignParticipation> & { pageSize?: number }>(
    withQuery('/campaigns/my', { page, pageSize }),
  );

export const getLocationSuggestions = (input: string, language: string, caller?: Caller) =>
  apiRequest<{ placeId: string; description: string }[]>(
    withFormQuery('/places/autocomplete', { input, language }),
    callerOptions(caller),
  );

/**
 * The literal types leave no choice: a registration for another platform, or one with
 * ticketNotices false, doesn't compile.
 */
export type PushRegistration = {
  fcmToken: string;
  platform: 'android';
  appBundle: string;
  locale: string;
  ticketNotices: true;
};

export const registerPushDevice = (registration: PushRegistration, caller?: Caller) =>
  apiRequest<unknown>('/push/register', {
    ...callerOptions(caller),
    method: 'POST',
    body: registration,
  });

/**
 * Shares its path with registerPushDevice; the method alone tells them apart. Pass a caller with a
 * token when the account is being left: without one, the request is refused as soon as the screens
 * change or a switch begins.
 */
export const unregisterPushDevice = (fcmToken: string, caller?: Caller) =>
  apiRequest<unknown>('/push/register', {
    ...callerOptions(caller),
    method: 'DELETE',
    body: { fcmToken },
  });
