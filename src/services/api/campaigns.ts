/*
 * Reads campaigns and lets the user join one or claim its coupon, all through apiRequest. No token
 * is passed, so these requests belong to the account screens and fail with SESSION_CHANGED once
 * another account is shown.
 */
import { apiRequest, CHAIN_TIMEOUT_MS } from './client';
import { pathSegment } from './pathSegment';
import { withQuery } from './query';
import type { Accepted, Campaign, CampaignParticipation, Page } from './types';

export const getActiveCampaigns = (page = 1, pageSize = 20) =>
  apiRequest<Page<Campaign>>(withQuery('/campaigns/active', { page, pageSize }));

export const getCampaignDetail = async (campaignId: string) =>
  apiRequest<Campaign>(`/campaigns/${pathSegment(campaignId)}`);

export const joinCampaign = async (campaignId: string) =>
  apiRequest<unknown>(`/campaigns/${pathSegment(campaignId)}/join`, { method: 'POST' });

/**
 * Waits up to 120 s instead of 15 s; a timeout doesn't tell whether the claim went through.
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
