import {
  createLedgerPost,
  getApiErrorStatus,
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

/** Sends the changes of a post. Those of an earlier try, whose answer got lost, are no conflict. */
async function change(post: LedgerPost, content: PostContent) {
  const changes = changesBody(content, post.version);
  await dataOf(updateLedgerPost(post.id, changes)).catch(async (error: unknown) => {
    if (!isOutcomeUnknown(error) && getApiErrorStatus(error) !== 409) throw error;
    const latest = await answered(getLedgerPost(post.id)).catch(() => post);
    if (latest.version === post.version || !holds(latest, changes)) throw error;
  });
}

/**
 * Makes one post, or changes the one that is edited. The server can't tell a new post sent twice from
 * two posts: after a lost answer it is looked for among the author's newest before anything else is sent.
 */
export function createPostSender(authorId: string, edited: LedgerPost | null) {
  const readNewest = async () => (await answered(getLedgerUserFeed(authorId))).items;
  let post = edited;
  let unanswered: LedgerPostDraft | null = null;
  let known: ReadonlySet<string> | null = null;

  async function noteKnown() {
    const newest = await readNewest();
    known = new Set(newest.map(({ id }) => id));
  }
  if (!edited) noteKnown().catch(() => {}); // lost answers then stay a failure

  async function findUnanswered() {
    const sent = unanswered;
    const before = known;
    if (!sent || !before) return null;
    const isSent = (item: object): item is LedgerPost =>
      'text' in item && holds(item as LedgerPost, sent);
    return (await readNewest()).filter(isSent).find(({ id }) => !before.has(id)) ?? null;
  }

  return async function sendPost(content: PostContent) {
    post ??= await findUnanswered();
    if (post) return change(post, content);
    const sent = newPostBody(content);
    unanswered = null;
    try {
      await dataOf(createLedgerPost(sent));
    } catch (error) {
      if (!isOutcomeUnknown(error)) throw error;
      unanswered = sent;
      post = await findUnanswered().catch(() => null);
      if (!post) throw error;
    }
  };
}
