import { apiRequest } from './client';
import { pathSegment } from './pathSegment';
import type { PublicClaimCampaign, PublicClaimProgress } from './types';

// Anybody may see what is given away. The empty token says so: a stored one that the server refuses
// would sign the person out.
const anonymous = { token: '' };

export const getPublicClaimDetail = async (campaignId: string) =>
  apiRequest<PublicClaimCampaign>(`/public-claims/${pathSegment(campaignId)}`, anonymous);

/** The gift that a store has for new customers just now. */
export const getWelcomeGift = async (merchantId: string) =>
  apiRequest<PublicClaimCampaign>(`/public-claims/welcome/${pathSegment(merchantId)}`, anonymous);

/** How far the person's own claim has come; null before there is one. */
export const getMyPublicClaim = async (campaignId: string) =>
  apiRequest<PublicClaimProgress | null>(`/public-claims/${pathSegment(campaignId)}/mine`);

/** Claims, or goes on with a claim that is under way. */
export const claimPublicCampaign = async (campaignId: string) =>
  apiRequest<PublicClaimProgress | null>(`/public-claims/${pathSegment(campaignId)}/claim`, {
    method: 'POST',
    body: {},
  });
