import {
  createLedgerPost,
  getLedgerPost,
  getLedgerUserFeed,
  updateLedgerPost,
} from '@/services/api';
import { isOutcomeUnknown } from '@/services/api/apiError';
import { dataOf } from '@/services/api/dataOf';
import type { LedgerPostChanges, LedgerPostDraft } from '@/services/api/ledger';
import type { LedgerPost } from '@/services/api/types';

import { answered } from '../../records/succeeded';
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
export function createPostSender(authorId: string, edited: LedgerPost | null) {
  let post = edited;
  let unanswered: LedgerPostDraft | LedgerPostChanges | null = null;
  /** The posts that were there before, which may say the same. */
  let known: ReadonlySet<string> | null = edited && new Set();

  async function readNewest(): Promise<LedgerPost[]> {
    if (post) return [await answered(getLedgerPost(post.id))];
    const { items } = await answered(getLedgerUserFeed(authorId));
    return items.filter((item): item is LedgerPost => 'text' in item);
  }
  async function noteKnown() {
    const posts = await readNewest();
    known = new Set(posts.map(({ id }) => id));
  }
  if (!edited) noteKnown().catch(() => {}); // lost answers then stay a failure

  async function findUnanswered() {
    const sent = unanswered;
    const before = known;
    if (!sent || !before) return null;
    const posts = await readNewest();
    return posts.find((found) => !before.has(found.id) && holds(found, sent)) ?? null;
  }

  return async function sendPost(content: PostContent) {
    post = (await findUnanswered()) ?? post;
    const draft = newPostBody(content);
    const changes = post && changesBody(content, post.version);
    unanswered = null;
    try {
      await dataOf(post && changes ? updateLedgerPost(post.id, changes) : createLedgerPost(draft));
    } catch (error) {
      if (!isOutcomeUnknown(error)) throw error;
      unanswered = changes ?? draft;
      if (!(await findUnanswered().catch(() => null))) throw error;
    }
  };
}
