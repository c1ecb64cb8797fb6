/*
 * Gathers the media of all given entries into one flat list, in the order of the entries.
 */
import type { LedgerPost, LedgerTimelineEntry } from '@/services/api/types';
import type { PreviewMediaSource } from '@/ui/media';

import { postMedia } from '../entries/postMedia';
import { entryKey } from '../records/entryKey';
import { isPostTarget } from '../records/postEntity';

/**
 * A favorite carries its post as `target`, not as `post`. One with another kind of target gives
 * undefined, and its entry then adds nothing.
 */
function postOf({ kind, post, favorite }: LedgerTimelineEntry): LedgerPost | null | undefined {
  if (kind !== 'favorite') return post;
  const isPost = favorite?.target && isPostTarget(favorite.targetType, favorite.target);
  return isPost ? (favorite.target as LedgerPost) : undefined;
}

/** The pictures and videos that can be opened from the timeline. */
export const mediaSources = (entries: readonly LedgerTimelineEntry[]): PreviewMediaSource[] =>
  entries.flatMap((entry) => {
    const post = postOf(entry);
    return post ? postMedia(entryKey(entry), post) : [];
  });
