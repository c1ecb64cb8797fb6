import { useEffect } from 'react';

import { markDropboxRead } from '@/services/api/wallet';
import { requestBadgeRefresh } from '@/services/push/badges';
import { authStore, type FinancialSession, type Runs, useFinancialRuns } from '@/session';

/** How far a first page has shown the dropbox, and the session that it was read in. */
export type ReadSnapshot = { through: string; revision: number };

/**
 * Tells the server how far the user has seen, once for every first page. One that can't be sent, or
 * whose session has moved on, is left to the next.
 */
export function useReadMarker(snapshot: ReadSnapshot | undefined) {
  const runs = useFinancialRuns();
  useEffect(() => {
    if (!snapshot) return;
    void send(runs, snapshot);
    return runs.cancel;
  }, [runs, snapshot]);
}

async function send(runs: Runs<FinancialSession>, { through, revision }: ReadSnapshot) {
  const run = await runs.begin();
  const session = run.owner;
  if (session?.revision !== revision || !(await run.isCurrent())) return;
  const answer = await markDropboxRead(through, session).catch(() => null);
  // The page may be closed by now; the badge is on the others.
  if (answer?.code === 0 && (await authStore.isCurrentFinancialSession(session))) {
    requestBadgeRefresh();
  }
}
