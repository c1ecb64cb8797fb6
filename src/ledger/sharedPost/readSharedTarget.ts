import { isLedgerPostId } from '@tavrin/shared-domain';

import type { SharedTarget } from './useSharedPost';

type Parameters = { post?: string; favorite?: string };

/** Reads an address. A favourite wins over a post; null when neither is named properly. */
export function readSharedTarget({ post, favorite }: Parameters): SharedTarget | null {
  if (isLedgerPostId(favorite)) return { id: favorite.toLowerCase(), kind: 'FAVORITE' };
  if (isLedgerPostId(post)) return { id: post.toLowerCase(), kind: 'POST' };
  return null;
}
