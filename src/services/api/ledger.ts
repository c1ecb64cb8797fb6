/*
 * Reads and changes ledger posts, traces, the timeline and the settings. Changes and deletions of
 * a post or trace carry a version in the body, expectedVersion for posts and version for traces,
 * so the caller must hold the record's version before it starts. Where options of a caller are
 * taken, they are spread before method and body, which therefore win. Identifiers in paths go
 * through pathSegment inside async functions, so a bad one rejects.
 */
import { type Caller, callerOptions } from './caller';
import { apiRequest } from './client';
import { pathSegment } from './pathSegment';
import { withQuery } from './query';
import type {
  Cursor,
  LedgerPost,
  LedgerSettings,
  LedgerTimelineEntry,
  LedgerTrace,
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
  /**
   * Makes every field of the draft required, and lets those that were optional be null instead of
   * undefined: videoUrl?: string becomes videoUrl: string | null, while text stays a plain string.
   * Leaving a field out of an edit is thus a type error.
   */
  [Field in keyof LedgerPostDraft]-?: undefined extends LedgerPostDraft[Field]
    ? Exclude<LedgerPostDraft[Field], undefined> | null
    : LedgerPostDraft[Field];
} & { expectedVersion: number; videoId: string | null; videoProof: null };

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

/**
 * The path names only the post, so the version has to travel in the body, even with DELETE.
 */
export const deleteLedgerPost = async (postId: string, expectedVersion: number, caller?: Caller) =>
  apiRequest<unknown>(`/ledger/posts/${pathSegment(postId)}`, {
    ...callerOptions(caller),
    method: 'DELETE',
    body: { expectedVersion },
  });

/**
 * The answer has the same type as `link` of a draft, so a preview can be put into a post as it
 * came.
 */
export const fetchLedgerLinkPreview = (url: string, caller?: Caller) =>
  apiRequest<LedgerLink>('/ledger/link-preview', {
    ...callerOptions(caller),
    method: 'POST',
    body: { url },
  });

/**
 * Note and visibility are both required, so a change of one sends the other along.
 */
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

export const getLedgerSettings = (caller?: Caller) =>
  apiRequest<LedgerSettings>('/ledger/settings', callerOptions(caller));

/**
 * Only the given settings are sent; nothing here fills in the others.
 */
export const updateLedgerSettings = (changes: Partial<LedgerSettings>, caller?: Caller) =>
  apiRequest<unknown>('/ledger/settings', {
    ...callerOptions(caller),
    method: 'PUT',
    body: changes,
  });
