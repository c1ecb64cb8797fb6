/*
 * Saves a single public claim as JSON under one key, and offers the hand-over methods beside it.
 * Remembering overwrites the former claim, taking reads without removing, and clearing removes it
 * and tells whether it was to be claimed without a tap. Server checks surround the storage calls
 * because the server may change during any of them.
 */
import { type PublicClaimTarget, validPublicClaimTarget } from '@/environment/createClaimLinks';

import { createHandOvers } from './createHandOvers';
import { type ClaimStorage, createClaimWork, isFresh, readRecord } from './savedRecords';

const KEY = 'tavrin.pendingPublicClaim.v1';

/** What `clearPendingPublicClaim` took away; false when it wasn't there. */
export type ClearedClaim = false | { autoClaim: boolean };

/** The public claim that waits until somebody is signed in and its page has opened. */
export function createPublicClaimStore(storage: ClaimStorage) {
  const { plainStore, environment } = storage;
  // The hand-overs below share this queue. A change of the server removes what stands under this
  // key alone; a hand-over stays under its own key and is refused by `isHere`.
  const run = createClaimWork(storage, KEY);
  const isHere = (target: PublicClaimTarget) =>
    target.environment === environment.getCurrentServerEnv();

  async function read() {
    const record = await readRecord(plainStore, KEY);
    const target = validPublicClaimTarget(record?.campaignId, record?.environment);
    // Anything but a literal true, a missing field included, means that a tap is needed.
    return target && isFresh(record?.savedAt)
      ? { target, autoClaim: record.autoClaim === true }
      : null;
  }

  return {
    /** With `autoClaim` its page claims without a tap. False when it belongs to another server. */
    rememberPublicClaim: (target: PublicClaimTarget, autoClaim = false): Promise<boolean> =>
      run(async (isSameServer) => {
        const isCurrent = () => isSameServer() && isHere(target);
        if (!isCurrent()) return false;
        const { campaignId, environment: server } = target;
        const record = { campaignId, environment: server, savedAt: Date.now() };
        await plainStore.setItem(
          KEY,
          JSON.stringify(autoClaim ? { ...record, autoClaim } : record),
        );
        // If the server changed during the write, the caller hears false, and the removal queued
        // by that change runs after this work.
        return isCurrent();
      }),

    /** Leaves it saved: its page clears it. */
    takePendingPublicClaim: (): Promise<PublicClaimTarget | null> =>
      run(async (isSameServer) => {
        const saved = await read();
        return saved && isSameServer() && isHere(saved.target) ? saved.target : null;
      }),

    // The flag is handed out here and not by `takePendingPublicClaim`, so a second clearing of the
    // same claim gets false and can't start it again.
    clearPendingPublicClaim: ({
      campaignId,
      environment: server,
    }: PublicClaimTarget): Promise<ClearedClaim> =>
      run(async (isSameServer) => {
        const saved = await read();
        const isMeant =
          saved?.target.campaignId === campaignId && saved.target.environment === server;
        if (!isMeant || !isSameServer() || !isHere(saved.target)) return false;
        await plainStore.removeItem(KEY);
        return isSameServer() && { autoClaim: saved.autoClaim };
      }),

    ...createHandOvers({ plainStore, run, isHere }),
  };
}
