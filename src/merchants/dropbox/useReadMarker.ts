import { useEffect } from 'react';

import { accepted } from '@/services/api/accepted';
import { markDropboxRead } from '@/services/api/push';
import { requestBadgeRefresh } from '@/services/push/badges';
import { authStore, type FinancialSession, type Runs, useFinancialRuns } from '@/session';

/** How far a first page has shown the dropbox, and the session that it was read in. */
export type ReadSnapshot = { through: string; revision: number };

/**
 * Tells the server how far the user has seen, once for every first page. When the session has moved on
 * since that page was read, another one is asked for; what can't be sent is left to the next.
 */
export function useReadMarker(
  snapshot: ReadSnapshot | undefined,
  readFirstPage: () => Promise<void>,
) {
  const runs = useFinancialRuns();
  useEffect(() => {
    if (!snapshot) return;
    void send(runs, snapshot, readFirstPage);
    return runs.cancel;
  }, [runs, snapshot, readFirstPage]);
}

async function send(
  runs: Runs<FinancialSession>,
  { through, revision }: ReadSnapshot,
  readFirstPage: () => Promise<void>,
) {
  const run = await runs.begin();
  const session = run.owner;
  if (!session || !(await run.isCurrent())) return;
  if (session.revision !== revision) return readFirstPage();
  try {
    await accepted(markDropboxRead(through, session));
  } catch {
    return; // the next first page says it again
  }
  // The page may be closed by now; the badge is on the others.
  if (await authStore.isCurrentFinancialSession(session)) requestBadgeRefresh();
}
