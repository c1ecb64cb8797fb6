/*
 * Keeps a paged list of notices in a store that can be subscribed to. A load begins a run, checks
 * its owner and reads the first page; loadNextPage reads on from the kept cursor under the same
 * run, and readAll marks everything read at the server before it changes the shown list. After
 * each server answer the run is asked whether it is still wanted, so a late answer can't overwrite
 * newer state.
 */
import { accepted } from '@/services/api/accepted';
import { getApiErrorStatus } from '@/services/api/apiError';
import type { markAllVuskNoticesRead, listVuskNotices } from '@/services/api/notices';
import type { VuskNotice } from '@/services/api/types';
import type { FinancialSession, Run, Runs } from '@/session';
import { createStore } from '@/store/createStore';

import { type EmptyPhase, isRevocation, phaseAfter } from './phases';

export type NoticeList =
  | { phase: EmptyPhase }
  | { phase: 'ready'; notices: readonly VuskNotice[]; isLoadingMore: boolean };

type Server = {
  listVuskNotices: typeof listVuskNotices;
  markAllVuskNoticesRead: typeof markAllVuskNoticesRead;
};

/** The list of what the merchants' platform tells. Whatever goes wrong with a page ends all of it. */
export function createNoticeList(runs: Runs<FinancialSession>, server: Server) {
  const store = createStore<NoticeList>({ phase: 'loading' });
  let run: Run<FinancialSession> | undefined;
  // Undefined until a first page arrives; a null from the server means that no page follows.
  // Either one stops loadNextPage.
  let nextCursor: string | null | undefined;
  // Set when a 409 on a later page made the list start again. The inner load must not clear it, or
  // a cursor that is refused each time would restart the list without end. A later page that
  // arrives clears it, and so does a load asked for from outside.
  let hasStartedAgain = false;

  /** False when nobody waits any more; a renewed session loads the list anew. */
  async function isWanted(asked: Run) {
    const staleness = await asked.getStaleness();
    if (staleness === 'renewed') void load();
    return staleness === null;
  }

  async function load() {
    store.set({ phase: 'loading' });
    nextCursor = undefined;
    const begun = await runs.begin();
    if (!(await isWanted(begun))) return;
    // Kept only once the run is known to be wanted, so that later pages and readAll work for the
    // same owner as the first page.
    run = begun;
    if (begun.owner) await readPage(begun, begun.owner);
    else store.set({ phase: 'identity' });
  }

  async function readPage(asked: Run, session: FinancialSession, cursor?: string) {
    try {
      const page = await accepted(server.listVuskNotices(cursor, session));
      const { available, items } = page;
      if (!(await isWanted(asked))) return;
      if (!available) return store.set({ phase: 'unavailable' });
      // Taken after the answer has come, so times that readAll has set meanwhile are kept. With a
      // shown and a, b arriving, known holds a, and the result is the earlier a followed by the
      // new b.
      const shown = store.getSnapshot();
      const earlier = cursor && shown.phase === 'ready' ? shown.notices : [];
      const known = new Set(earlier.map(({ id }) => id));
      const notices = [...earlier, ...items.filter(({ id }) => !known.has(id))];
      nextCursor = page.nextCursor;
      if (cursor) hasStartedAgain = false;
      store.set(
        notices.length > 0 ? { phase: 'ready', notices, isLoadingMore: false } : { phase: 'empty' },
      );
    } catch (error) {
      if (!(await isWanted(asked))) return;
      // The list has changed under its cursor. Twice in a row means that starting again is no help.
      const isOutdated = cursor !== undefined && getApiErrorStatus(error) === 409;
      // A first page has no cursor, so a 409 on it ends in the error phase at once.
      if (!isOutdated || hasStartedAgain) return store.set({ phase: phaseAfter(error) });
      hasStartedAgain = true;
      await load();
    }
  }

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,

    load() {
      hasStartedAgain = false;
      return load();
    },

    async loadNextPage() {
      const shown = store.getSnapshot();
      if (shown.phase !== 'ready' || shown.isLoadingMore || !nextCursor || !run?.owner) return;
      // Set before anything is awaited, so a second call while this page is on its way returns at
      // the check above.
      store.set({ ...shown, isLoadingMore: true });
      await readPage(run, run.owner, nextCursor);
    },

    /** Marks them at the server, then here. Other failures than a revocation show nothing. */
    async readAll() {
      const asked = run;
      if (!asked?.owner || !(await isWanted(asked))) return;
      try {
        await accepted(server.markAllVuskNoticesRead(asked.owner));
      } catch (error) {
        if (!(await isWanted(asked)) || !isRevocation(error)) return;
        runs.cancel(); // a page on its way would bring the list back
        return store.set({ phase: 'revoked' });
      }
      if (!(await isWanted(asked))) return;
      // Looked up again after the awaits: the list may have grown or given way to another phase,
      // and isLoadingMore has to be carried over as it is now.
      const shown = store.getSnapshot();
      if (shown.phase !== 'ready') return;
      const readAt = new Date().toISOString();
      const notices = shown.notices.map((notice) =>
        notice.readAt === null ? { ...notice, readAt } : notice,
      );
      store.set({ ...shown, notices });
    },
  };
}
