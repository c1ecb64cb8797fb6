/*
 * Pure edits of the loaded entries for after a deletion or a save: each returns a new array and
 * leaves the given one as it was.
 */
import type { LedgerTimelineEntry, LedgerTrace } from '@/services/api/types';

type Entries = readonly LedgerTimelineEntry[];

/** Without a post, and without what people did with it. */
export const withoutPost = (entries: Entries, postId: string): Entries =>
  entries.filter(
    ({ post, favorite }) =>
      post?.id !== postId && !(favorite?.targetType === 'POST' && favorite.targetId === postId),
  );

export const withoutTrace = (entries: Entries, traceId: string): Entries =>
  entries.filter(({ trace }) => trace?.id !== traceId);

/**
 * Fields missing from `changes` keep their value, and entries of other traces stay the same
 * objects.
 */
export const withTrace = (
  entries: Entries,
  traceId: string,
  changes: Partial<LedgerTrace>,
): Entries =>
  entries.map((entry) =>
    entry.trace?.id === traceId ? { ...entry, trace: { ...entry.trace, ...changes } } : entry,
  );
