/*
 * Reads what one ledger user shows: the profile, the feed, the traces and the favourites. All
 * paths come from userPath, and the three lists go on from a cursor. The functions are async
 * because userPath throws on an empty id, which thus reaches callers as a rejection.
 */
import { type Caller, callerOptions } from './caller';
import { apiRequest } from './client';
import { pathSegment } from './pathSegment';
import { withQuery } from './query';
import type {
  Cursor,
  LedgerFavorite,
  LedgerFavoriteActivity,
  LedgerPost,
  LedgerTrace,
  LedgerUserProfile,
} from './types';

/**
 * Only the user id is encoded, so `page` must be a fixed word: 'u/1' and 'feed' give
 * /ledger/users/u%2F1/feed.
 */
const userPath = (userId: string, page: string) => `/ledger/users/${pathSegment(userId)}/${page}`;

export const getLedgerProfile = async (userId: string, caller?: Caller) =>
  apiRequest<LedgerUserProfile>(userPath(userId, 'profile'), callerOptions(caller));

export const getLedgerUserFeed = async (userId: string, cursor?: string, caller?: Caller) =>
  apiRequest<Cursor<LedgerPost | LedgerTrace | LedgerFavoriteActivity>>(
    withQuery(userPath(userId, 'feed'), { cursor }),
    callerOptions(caller),
  );

export const getLedgerUserTraces = async (userId: string, cursor?: string, caller?: Caller) =>
  apiRequest<Cursor<LedgerTrace>>(
    withQuery(userPath(userId, 'traces'), { cursor }),
    callerOptions(caller),
  );

export const getLedgerUserFavorites = async (
  userId: string,
  { cursor, limit }: { cursor?: string; limit?: number } = {},
  caller?: Caller,
) =>
  apiRequest<Cursor<LedgerFavorite>>(
    withQuery(userPath(userId, 'favorites'), { cursor, limit }),
    callerOptions(caller),
  );
