import { usePolling } from '@/loading/usePolling';
import { useVisit } from '@/loading/useVisit';
import { type FinancialSession, type Runs, useFinancialRuns } from '@/session';

import {
  type WalletTransferIntentRecord,
  walletTransferIntents,
  walletTransferScope,
} from '../public/walletTransferIntents';
import { hearOutcome } from '../walletIntents/hearOutcome';

/** Two minutes. What takes longer can be asked for by a button. */
const MAX_ROUNDS = 60;

/** Asks what becomes of a payment that the server has taken on, until that is known. */
export function useFollowedPayment(
  /** Nothing is followed without one. */
  idempotencyKey: string | undefined,
  onSettled: (record: WalletTransferIntentRecord) => void,
) {
  const runs = useFinancialRuns();
  const beginVisit = useVisit();
  usePolling(
    () => (idempotencyKey ? look(idempotencyKey, runs, beginVisit()) : null),
    [idempotencyKey, runs, beginVisit],
    { isOver: ({ stage }) => stage === 'TERMINAL', onEnd: onSettled, maxRounds: MAX_ROUNDS },
  );
}

async function look(key: string, runs: Runs<FinancialSession>, isActive: () => boolean) {
  const { owner } = await runs.begin();
  if (!owner) throw new Error('Nobody is signed in.');
  const scope = walletTransferScope(owner);
  return hearOutcome(key, isActive, () => walletTransferIntents.reconcile(scope, key));
}
