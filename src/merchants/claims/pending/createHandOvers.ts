/*
 * Keeps one handed-over claim under its own key and leads it from remembered to bound to finished.
 * The methods go through the `run` they are given, so reading and writing back within one of them
 * isn't interleaved with other work of that queue. Taking, binding and finishing share `readOpen`,
 * which decides whether an account may see the record. A finished record is marked and not
 * removed, because its id has to be recognised when the same hand-over arrives again.
 */
import { type PublicClaimTarget, validPublicClaimTarget } from '@/environment/createClaimLinks';
import type { PlainStore } from '@/platform/plainStore/types';

import { type ClaimWork, isFresh, readRecord } from './savedRecords';

const KEY = 'tavrin.appClipPublicClaim.v2';

/** A claim that the companion app of another kind of phone handed over. */
export type AppClipPublicClaim = PublicClaimTarget & {
  id: string;
  savedAt: number;
  /** The account that opened it first; it is nobody else's from then on. */
  ownerId?: string;
  completed?: true;
};

type Dependencies = {
  plainStore: PlainStore;
  run: ClaimWork;
  isHere(target: PublicClaimTarget): boolean;
};

export function createHandOvers({ plainStore, run, isHere }: Dependencies) {
  // A record that is too old, names no valid target or has no text as its id counts as none, so
  // any fresh hand-over may replace it.
  async function read(): Promise<AppClipPublicClaim | null> {
    const record = await readRecord(plainStore, KEY);
    const isValid =
      validPublicClaimTarget(record?.campaignId, record?.environment) &&
      isFresh(record?.savedAt) &&
      typeof record.id === 'string';
    return isValid ? (record as AppClipPublicClaim) : null;
  }

  const write = (record: AppClipPublicClaim) => plainStore.setItem(KEY, JSON.stringify(record));

  /** What is still open for this account. */
  async function readOpen(userId: string, isSameServer: () => boolean) {
    const saved = await read();
    // Asked after the read, since the server can change while storage is awaited.
    if (!saved || saved.completed || !isSameServer() || !isHere(saved)) return null;
    return saved.ownerId === undefined || saved.ownerId === userId ? saved : null;
  }

  return {
    rememberAppClipPublicClaim: (
      { campaignId, environment }: PublicClaimTarget,
      id: string,
      savedAt: number,
    ): Promise<void> =>
      run(async (isSameServer) => {
        const next = { campaignId, environment, id, savedAt };
        // Asked before and after the read: the first answer saves needless work, the second keeps
        // a late write from landing after a change of the server.
        const isCurrent = () => isSameServer() && isHere(next);
        if (!isFresh(savedAt) || !isCurrent()) return;
        const saved = await read();
        // The same id is never written over, so its `ownerId` and `completed` survive a repeated
        // delivery. Another id has to be strictly later: with 100 saved, 100 is ignored and 101
        // replaces it.
        const isNews = !saved || (saved.id !== id && saved.savedAt < savedAt);
        if (isNews && isCurrent()) await write(next);
      }),

    takePendingAppClipClaim: (userId: string): Promise<AppClipPublicClaim | null> =>
      run((isSameServer) => readOpen(userId, isSameServer)),

    /** Ties the hand-over to the account that opened it, and gives its id. */
    bindAppClipClaim: (
      { campaignId, environment }: PublicClaimTarget,
      ownerId: string,
    ): Promise<string | null> =>
      run(async (isSameServer) => {
        const saved = await readOpen(ownerId, isSameServer);
        if (saved?.campaignId !== campaignId || saved.environment !== environment) return null;
        // When the same account binds again, nothing is written and it gets the same id.
        if (saved.ownerId === undefined) await write({ ...saved, ownerId });
        return isSameServer() && isHere(saved) ? saved.id : null;
      }),

    finishAppClipClaim: (id: string, ownerId: string): Promise<void> =>
      run(async (isSameServer) => {
        const saved = await readOpen(ownerId, isSameServer);
        // A hand-over that nobody has bound has no `ownerId`, so it can't be finished, not even
        // with the right id.
        if (saved?.id === id && saved.ownerId === ownerId)
          await write({ ...saved, completed: true });
      }),
  };
}
