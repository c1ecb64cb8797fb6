/*
 * Saves things as favourites, and handles likes and comments on posts and on favourite activities.
 * The two halves have separate paths: favoritePath names the saved thing by type and id, pathOf
 * names what is liked or commented by id and kind. Both throw on an identifier that pathSegment
 * refuses, so the functions that use them are async and reject instead.
 */
import { type Caller, callerOptions } from './caller';
import { apiRequest } from './client';
import { pathSegment } from './pathSegment';
import { withQuery } from './query';
import type {
  Cursor,
  LedgerComment,
  LedgerFavorite,
  LedgerFavoriteActivity,
  LedgerInteractions,
} from './types';

export type FavoriteType = LedgerFavorite['targetType'];

type FavoriteId = LedgerFavorite['targetId'];

const favoritePath = (targetType: FavoriteType, targetId: FavoriteId) =>
  `/ledger/favorites/${pathSegment(targetType)}/${pathSegment(targetId)}`;

type FavoriteStatus = { favorited: boolean };

/**
 * There is no body: the path alone says what is saved, and removeFavorite uses the same path with
 * DELETE.
 */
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

/** What people like and comment: a post, or that somebody saved something to their favourites. */
export type LedgerTargetKind = 'POST' | 'FAVORITE';

const activityPath = (id: string) => `/ledger/favorite-activities/${pathSegment(id)}`;

/**
 * The kind decides what the id means: '7' gives /ledger/favorite-activities/7 for FAVORITE and
 * /ledger/posts/7 for POST. With the wrong kind the request goes to another record.
 */
const pathOf = (id: string, kind: LedgerTargetKind) =>
  kind === 'FAVORITE' ? activityPath(id) : `/ledger/posts/${pathSegment(id)}`;

export const getLedgerInteractions = async (id: string, kind: LedgerTargetKind) =>
  apiRequest<LedgerInteractions>(`${pathOf(id, kind)}/interactions`);

/**
 * `isLiked` is the state to reach, not the present one: true sends PUT, false sends DELETE.
 */
export const setLedgerLike = async (id: string, isLiked: boolean, kind: LedgerTargetKind) =>
  apiRequest<unknown>(`${pathOf(id, kind)}/like`, { method: isLiked ? 'PUT' : 'DELETE' });

/**
 * The cursor is required here, so a caller must already hold one.
 */
export const listLedgerComments = async (id: string, cursor: string, kind: LedgerTargetKind) =>
  apiRequest<Cursor<LedgerComment>>(withQuery(`${pathOf(id, kind)}/comments`, { cursor }));

export const createLedgerComment = async (id: string, text: string, kind: LedgerTargetKind) =>
  apiRequest<LedgerComment>(`${pathOf(id, kind)}/comments`, { method: 'POST', body: { text } });

/**
 * An empty comment id rejects; otherwise the DELETE would point at the whole list of comments.
 */
export const deleteLedgerComment = async (id: string, commentId: string, kind: LedgerTargetKind) =>
  apiRequest<unknown>(`${pathOf(id, kind)}/comments/${pathSegment(commentId)}`, {
    method: 'DELETE',
  });

export const getLedgerFavoriteActivity = async (id: string, caller?: Caller) =>
  apiRequest<LedgerFavoriteActivity>(activityPath(id), callerOptions(caller));
