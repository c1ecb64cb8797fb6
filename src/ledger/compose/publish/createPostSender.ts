import { accepted } from '@/services/api/accepted';
import { answered } from '@/services/api/answered';
import { isOutcomeUnknown } from '@/services/api/apiError';
import {
  createLedgerPost,
  getLedgerPost,
  type LedgerPostChanges,
  type LedgerPostDraft,
  updateLedgerPost,
} from '@/services/api/ledger';
import { getLedgerUserFeed } from '@/services/api/ledgerProfiles';
import type { LedgerPost } from '@/services/api/types';

import type { Author } from './createAuthor';
import { changesBody, newPostBody, type PostContent } from './postBody';

/** Whether a post is as it was sent. */
const holds = (post: LedgerPost, sent: LedgerPostDraft | LedgerPostChanges) =>
  post.text === sent.text &&
  post.visibility === sent.visibility &&
  String(post.images) === String(sent.images) &&
  (post.videoUrl ?? null) === (sent.videoUrl ?? null) &&
  (post.linkUrl ?? null) === (sent.link?.url ?? null) &&
  (post.entityId ?? null) === (sent.entity?.id ?? null);

/**
 * Makes one post, or changes the one that is edited. The server takes a repeated request for a second
 * post, or for a change made elsewhere. So after a lost answer the post is looked for before anything
 * else is sent; if it is there, the next request changes it.
 */
export function createPostSender(authorId: string, author: Author, edited: LedgerPost | null) {
  let post = edited;
  let unanswered: LedgerPostDraft | LedgerPostChanges | null = null;

  async function readNewest(): Promise<LedgerPost[]> {
    if (post) return [await answered(getLedgerPost(post.id, await author()))];
    const { items } = await answered(getLedgerUserFeed(authorId, undefined, await author()));
    return items.filter((item): item is LedgerPost => 'text' in item);
  }
  const readKnown = async () => new Set((await readNewest()).map(({ id }) => id));
  /** The posts that were there before, which may say the same. */
  let known = edited ? Promise.resolve(new Set<string>()) : readKnown();
  known.catch(() => {}); // read again before the post is sent

  async function findUnanswered() {
    const sent = unanswered;
    if (!sent) return null;
    const [before, posts] = await Promise.all([known, readNewest()]);
    return posts.find((found) => !before.has(found.id) && holds(found, sent)) ?? null;
  }

  return async function sendPost(content: PostContent) {
    // Without them nobody could tell whether a post arrived whose answer gets lost.
    known = known.catch(readKnown);
    await known;
    post = (await findUnanswered()) ?? post;
    const draft = newPostBody(content);
    const changes = post && changesBody(content, post.version ?? 0);
    const caller = await author();
    unanswered = null;
    try {
      await accepted(
        post && changes
          ? updateLedgerPost(post.id, changes, caller)
          : createLedgerPost(draft, caller),
      );
    } catch (error) {
      if (!isOutcomeUnknown(error)) throw error;
      unanswered = changes ?? draft;
      if (!(await findUnanswered().catch(() => null))) throw error;
    }
  };
}
