import { callerOptions, type Caller } from './caller';
import { apiRequest } from './client';
import { pathSegment } from './pathSegment';
import { withQuery } from './query';
import type {
  BlockedEntry,
  Cursor,
  LedgerFavorite,
  LedgerFavoriteActivity,
  LedgerPost,
  LedgerSettings,
  LedgerTimelineEntry,
  LedgerTrace,
  LedgerUserProfile,
  PostVisibility,
} from './types';

export type LedgerLink = {
  url: string;
  title: string;
  description: string;
  imageUrl: string | null;
};

export type LedgerPostDraft = {
  text: string;
  images: string[];
  visibility: PostVisibility;
  videoUrl?: string;
  videoThumbUrl?: string;
  videoDurationSec?: number;
  link?: LedgerLink;
  entity?: { kind: 'MERCHANT' | 'TOKEN' | 'PROFILE'; id: string };
};

/** An edit sends the whole post again; null takes a part away. */
export type LedgerPostChanges = {
  [Field in keyof LedgerPostDraft]-?: undefined extends LedgerPostDraft[Field]
    ? Exclude<LedgerPostDraft[Field], undefined> | null
    : LedgerPostDraft[Field];
} & { expectedVersion: number; videoId: string | null; videoProof: null };

export type FavoriteType = LedgerFavorite['targetType'];
type FavoriteId = LedgerFavorite['targetId'];

export const createLedgerPost = (post: LedgerPostDraft, caller?: Caller) =>
  apiRequest<LedgerPost>('/ledger/posts', { ...callerOptions(caller), method: 'POST', body: post });

export const getLedgerPost = async (postId: string, caller?: Caller) =>
  apiRequest<LedgerPost>(`/ledger/posts/${pathSegment(postId)}`, callerOptions(caller));

export const updateLedgerPost = async (
  postId: string,
  changes: LedgerPostChanges,
  caller?: Caller,
) =>
  apiRequest<LedgerPost>(`/ledger/posts/${pathSegment(postId)}`, {
    ...callerOptions(caller),
    method: 'PATCH',
    body: changes,
  });

export const deleteLedgerPost = async (postId: string, expectedVersion: number, caller?: Caller) =>
  apiRequest<unknown>(`/ledger/posts/${pathSegment(postId)}`, {
    ...callerOptions(caller),
    method: 'DELETE',
    body: { expectedVersion },
  });

export const fetchLedgerLinkPreview = (url: string, caller?: Caller) =>
  apiRequest<LedgerLink>('/ledger/link-preview', {
    ...callerOptions(caller),
    method: 'POST',
    body: { url },
  });

export const updateLedgerTrace = async (
  traceId: string,
  changes: { note: string; visibility: PostVisibility; version: number },
  caller?: Caller,
) =>
  apiRequest<LedgerTrace>(`/ledger/traces/${pathSegment(traceId)}`, {
    ...callerOptions(caller),
    method: 'PATCH',
    body: changes,
  });

export const deleteLedgerTrace = async (traceId: string, version: number, caller?: Caller) =>
  apiRequest<unknown>(`/ledger/traces/${pathSegment(traceId)}`, {
    ...callerOptions(caller),
    method: 'DELETE',
    body: { version },
  });

export const getLedgerTimeline = (
  { cursor, filter }: { cursor?: string; filter?: 'posts' } = {},
  caller?: Caller,
) =>
  apiRequest<Cursor<LedgerTimelineEntry>>(
    withQuery('/ledger/timeline', { cursor, filter }),
    callerOptions(caller),
  );

export const searchLedgerPosts = (text: string) =>
  apiRequest<{ items: LedgerPost[] }>(withQuery('/ledger/search', { q: text }));

const favoritePath = (targetType: FavoriteType, targetId: FavoriteId) =>
  `/ledger/favorites/${pathSegment(targetType)}/${pathSegment(targetId)}`;

type FavoriteStatus = { favorited: boolean };

export const saveFavorite = async (
  targetType: FavoriteType,
  targetId: FavoriteId,
  caller?: Caller,
) =>
  apiRequest<FavoriteStatus>(favoritePath(targetType, targetId), {
    ...callerOptions(caller),
    method: 'PUT',
  });

export const removeFavorite = async (
  targetType: FavoriteType,
  targetId: FavoriteId,
  caller?: Caller,
) =>
  apiRequest<FavoriteStatus>(favoritePath(targetType, targetId), {
    ...callerOptions(caller),
    method: 'DELETE',
  });

export const getFavoriteStatus = async (
  targetType: FavoriteType,
  targetId: string,
  caller?: Caller,
) => apiRequest<FavoriteStatus>(favoritePath(targetType, targetId), callerOptions(caller));

export const getLedgerSettings = (caller?: Caller) =>
  apiRequest<LedgerSettings>('/ledger/settings', callerOptions(caller));

export const updateLedgerSettings = (changes: Partial<LedgerSettings>, caller?: Caller) =>
  apiRequest<unknown>('/ledger/settings', {
    ...callerOptions(caller),
    method: 'PUT',
    body: changes,
  });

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

export const reportContent = (report: { targetType: 'user'; targetId: string }, caller?: Caller) =>
  apiRequest<unknown>('/consumer/moderation/reports', {
    ...callerOptions(caller),
    method: 'POST',
    body: report,
  });

export const blockUser = (blockedId: string, blockedType: 'user', caller?: Caller) =>
  apiRequest<unknown>('/consumer/moderation/blocks', {
    ...callerOptions(caller),
    method: 'POST',
    body: { blockedId, blockedType },
  });

export const unblockUser = async (blockedId: string, caller?: Caller) =>
  apiRequest<unknown>(`/consumer/moderation/blocks/${pathSegment(blockedId)}`, {
    ...callerOptions(caller),
    method: 'DELETE',
  });

export const getBlockedList = () => apiRequest<BlockedEntry[]>('/consumer/moderation/blocks');
