/*
 * Loads the post or favourite that a target names and reduces the outcome to four phases.
 * readTarget fetches and checks the answer, isUnavailable sorts the failures, and useSharedPost
 * joins the two, offering a retry only for failures that are not a refusal of the request.
 */
import { useLoaded } from '@/loading/useLoaded';
import { accepted } from '@/services/api/accepted';
import { getApiErrorStatus } from '@/services/api/apiError';
import { getLedgerPost } from '@/services/api/ledger';
import { getLedgerFavoriteActivity, type LedgerTargetKind } from '@/services/api/ledgerReactions';
import type { AccountOwner } from '@/session';

import { favoriteActivityPost, type ShownPost } from '../records/favoriteActivityPost';

/** What an address names: a post, or that somebody saved a favourite. */
export type SharedTarget = { id: string; kind: LedgerTargetKind };

async function readTarget({ id, kind }: SharedTarget, owner: AccountOwner): Promise<ShownPost> {
  const post =
    kind === 'FAVORITE'
      ? favoriteActivityPost(await accepted(getLedgerFavoriteActivity(id, owner)))
      : await accepted(getLedgerPost(id, owner));
  // Only the answer's id is converted here, so the target's must already be in lower case, as
  // readSharedTarget makes it. An answer without a post or an id fails too.
  if (post?.id?.toLowerCase() !== id) throw new Error('The answer is about something else');
  return post;
}

/**
 * A status of 404 counts as unavailable; 503, or an error without a status, does not.
 */
function isUnavailable(error: unknown) {
  const status = getApiErrorStatus(error);
  return status !== null && status >= 400 && status <= 499;
}

export function useSharedPost({ id, kind }: SharedTarget) {
  // Depends on id and kind rather than on the target object, which readSharedTarget builds anew on
  // each call.
  const loaded = useLoaded((owner) => readTarget({ id, kind }, owner), [id, kind]);

  if (loaded.phase === 'loading') return { phase: 'loading' } as const;
  if (loaded.phase === 'ready') return { phase: 'ready', post: loaded.data } as const;
  if (isUnavailable(loaded.error)) return { phase: 'unavailable' } as const;
  return { phase: 'failed', retry: loaded.refresh } as const;
}
