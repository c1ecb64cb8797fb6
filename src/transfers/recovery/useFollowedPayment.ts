import { usePolling } from '@/loading/usePolling';
import { type FinancialSession, type Runs, useFinancialRuns } from '@/session';

import {
  type WalletTransferIntentRecord,
  walletTransferIntents,
  walletTransferScope,
} from '../public/walletTransferIntents';

/** Two minutes. What takes longer can be asked for by a button. */
const MAX_ROUNDS = 60;

/** Asks what becomes of a payment that the server has taken on, until that is known. */
export function useFollowedPayment(
  /** Nothing is followed without one. */
  idempotencyKey: string | undefined,
  onSettled: (record: WalletTransferIntentRecord) => void,
) {
  const runs = useFinancialRuns();
  usePolling(() => (idempotencyKey ? look(idempotencyKey, runs) : null), [idempotencyKey, runs], {
    isOver: ({ stage }) => stage === 'TERMINAL',
    onEnd: onSettled,
    maxRounds: MAX_ROUNDS,
  });
}

async function look(key: string, runs: Runs<FinancialSession>) {
  const { owner } = await runs.begin();
  if (!owner) throw new Error('Nobody is signed in.');
  return walletTransferIntents.reconcile(walletTransferScope(owner), key);
}
