import type { LedgerPost, LedgerTarget } from '@/services/api/types';

/** A merchant, a Token or a person, shown as a card: attached to a post, or saved by somebody. */
export type LedgerEntity = {
  /** "MERCHANT", "TOKEN" or "PROFILE". */
  kind: string;
  id: string;
  title: string;
  imageUrl?: string | null;
  subtitle?: string | null;
  stats?: LedgerPost['entityStats'];
};

export function postEntity(post: Omit<LedgerPost, 'version' | 'isMine'>): LedgerEntity | null {
  const { entityKind: kind, entityId: id } = post;
  if (!kind || !id) return null;
  return {
    kind,
    id,
    title: post.entityTitle || '',
    imageUrl: post.entityImageUrl,
    subtitle: post.entitySubtitle,
    stats: post.entityStats,
  };
}

type Kind = string | null | undefined;

/** A favourite of a post holds the whole post, any other one what its card shows. */
export const isPostTarget = (targetType: Kind, _target: LedgerTarget): _target is LedgerPost =>
  targetType === 'POST';

export function favoriteEntity(kind: Kind, target: LedgerTarget): LedgerEntity {
  const { id, title, imageUrl, subtitle } = target as Exclude<LedgerTarget, LedgerPost>;
  return { kind: kind ?? '', id, title: title ?? '', imageUrl, subtitle };
}
