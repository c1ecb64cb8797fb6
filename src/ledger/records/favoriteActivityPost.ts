import type { LedgerFavoriteActivity, LedgerPost } from '@/services/api/types';

import { publicName } from './names';
import { favoriteEntity, isPostTarget } from './postEntity';

/** What a post shows, without what only its author needs. */
export type ShownPost = Omit<LedgerPost, 'version' | 'isMine'> & {
  /** Who wrote the post that `user` saved. */
  sourceAuthor?: string;
};

/** Shows a saved favourite as a post of the person who saved it; null when either is gone. */
export function favoriteActivityPost(activity: LedgerFavoriteActivity): ShownPost | null {
  const { id, createdAt, favorite } = activity;
  if (!favorite?.target || !favorite.actor) return null;
  const { target, targetType, actor } = favorite;
  const saving = { id, userId: actor.id, user: actor, createdAt };
  if (isPostTarget(targetType, target)) {
    return { ...target, sourceAuthor: publicName(target.user, ''), ...saving };
  }
  const { title, imageUrl = null, subtitle = null } = favoriteEntity(targetType, target);
  return {
    ...saving,
    text: '',
    images: [],
    visibility: 'PRIVATE',
    entityKind: targetType,
    entityId: target.id,
    entityTitle: title,
    entityImageUrl: imageUrl,
    entitySubtitle: subtitle,
  };
}
