/*
 * Fetches the wallet's recommendations page by page.
 */
import { type Caller, callerOptions } from './caller';
import { apiRequest } from './client';
import { withQuery } from './query';
import type { Cursor, RecommendationItem } from './types';

/**
 * Without a cursor the path has no query at all, which asks for the first page.
 */
export const getWalletRecommendations = (cursor?: string, caller?: Caller) =>
  apiRequest<Cursor<RecommendationItem> & { regionMode: 'REGIONAL' | 'GLOBAL' }>(
    withQuery('/consumer/wallet/recommendations', { cursor }),
    callerOptions(caller),
  );
