/*
 * Loads one notice for the owner of the run, shows it, and then marks it read if it has no read
 * time. load and markRead call each other: when the server reports any other count than one
 * updated notice, the notice is loaded anew, and a second such report ends in the error phase. The
 * run is checked after each answer, before the store is changed.
 */
import { accepted } from '@/services/api/accepted';
import type { getVuskNotice, markVuskNoticesRead } from '@/services/api/notices';
import type { VuskNotice } from '@/services/api/types';
import type { FinancialSession, Run, Runs } from '@/session';
import { createStore } from '@/store/createStore';

import { type EmptyPhase, isRevocation, phaseAfter } from './phases';

export type OpenNotice = { phase: EmptyPhase } | { phase: 'ready'; notice: VuskNotice };

type Server = {
  getVuskNotice: typeof getVuskNotice;
  markVuskNoticesRead: typeof markVuskNoticesRead;
};

/** One notice of the merchants' platform, which is read as soon as it is shown. */
export function createOpenNotice(
  runs: Runs<FinancialSession>,
  server: Server,
  noticeId: string | undefined,
) {
  const store = createStore<OpenNotice>({ phase: 'loading' });
  // Never reset, so all calls of load on this object share the one repeat. Without it, a count
  // that stays 0 would send load and markRead round in circles.
  let hasLoadedAgain = false;

  /** False when nobody waits any more; a renewed session loads the notice anew. */
  async function isWanted(asked: Run) {
    const staleness = await asked.getStaleness();
    if (staleness === 'renewed') void load();
    return staleness === null;
  }

  async function load() {
    // Covers undefined and the empty string, and returns before a run is begun.
    if (!noticeId) return store.set({ phase: 'revoked' });
    store.set({ phase: 'loading' });
    const run = await runs.begin();
    if (!(await isWanted(run))) return;
    if (!run.owner) return store.set({ phase: 'identity' });
    try {
      const notice = await accepted(server.getVuskNotice(noticeId, run.owner));
      // Thrown inside the try, so an answer without a notice takes the same way as a failed
      // request.
      if (!notice) throw new TypeError('The answer holds no notice.');
      if (!(await isWanted(run))) return;
      // Shown before it is marked, so the person doesn't wait for the second request.
      store.set({ phase: 'ready', notice });
      if (!notice.readAt) await markRead(notice, run, run.owner);
    } catch (error) {
      if (await isWanted(run)) store.set({ phase: phaseAfter(error) });
    }
  }

  async function markRead(notice: VuskNotice, run: Run, session: FinancialSession) {
    try {
      const { updatedCount } = await accepted(server.markVuskNoticesRead([notice.id], session));
      if (!(await isWanted(run))) return;
      if (updatedCount === 1) {
        const readAt = new Date().toISOString();
        return store.set({ phase: 'ready', notice: { ...notice, readAt } });
      }
    } catch (error) {
      // Otherwise it stays unread until it is opened again.
      if ((await isWanted(run)) && isRevocation(error)) store.set({ phase: 'revoked' });
      // Leaves out the reload below, which is meant for a call that succeeded with another count
      // than 1.
      return;
    }
    // Somebody else has read or changed it meanwhile.
    if (hasLoadedAgain) return store.set({ phase: 'error' });
    hasLoadedAgain = true;
    await load();
  }

  return { getSnapshot: store.getSnapshot, subscribe: store.subscribe, load };
}
