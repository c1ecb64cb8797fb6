import type { PlainStore } from '@/platform/plainStore/types';

import {
  type DistributionDraft,
  isRestorableDistributionDraft,
  type RecentRecipient,
  sanitizeRecentRecipients,
  withRecipient,
} from './distributionDraft';

type Place = { baseUrl: string; userId: string; contextId: string };

/** What the device knows of one person's distributions from one wallet. It outlives a sign-out. */
export function createDistributionRecords(
  storage: Pick<PlainStore, 'getItem' | 'setItem' | 'removeItem'>,
  { baseUrl, userId, contextId }: Place,
) {
  const draftKey = `merchant-distribution:${baseUrl}:${userId}:${contextId}`;
  const recentKey = `${draftKey}:recent`;

  /** Fails for a draft that can't be read: it may stand for an amount that has left. */
  async function readDraft(): Promise<DistributionDraft | null> {
    const text = await storage.getItem(draftKey);
    if (text === null) return null;
    const draft: unknown = JSON.parse(text);
    if (!isRestorableDistributionDraft(draft)) throw new TypeError('The draft is unusable.');
    return draft;
  }

  const holds = async ({ idempotencyKey }: DistributionDraft) =>
    (await readDraft())?.idempotencyKey === idempotencyKey;

  async function readRecent(): Promise<RecentRecipient[]> {
    const text = await storage.getItem(recentKey);
    try {
      return sanitizeRecentRecipients(JSON.parse(text ?? '[]'));
    } catch {
      return []; // the next distribution begins a new list
    }
  }

  return {
    /** The same for all pages that share the records. */
    id: draftKey,
    readDraft,
    holds,
    storeDraft: (draft: DistributionDraft) => storage.setItem(draftKey, JSON.stringify(draft)),
    /** Leaves another draft alone. */
    async removeDraft(draft: DistributionDraft) {
      if (await holds(draft)) await storage.removeItem(draftKey);
    },
    readRecent,
    async remember(recipient: RecentRecipient) {
      const recent = withRecipient(await readRecent(), recipient);
      await storage.setItem(recentKey, JSON.stringify(recent));
    },
  };
}

export type DistributionRecords = ReturnType<typeof createDistributionRecords>;
