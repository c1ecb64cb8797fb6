/*
 * Ties a transfer verification to the life of a component: it starts on mount, stops on unmount,
 * and each change of its store renders anew.
 */
import { useEffect, useState, useSyncExternalStore } from 'react';

import { verifyChatTransfer } from '@/services/api/chatMoney';
import { getAsyncOperation, getPersonalTransactionsByHash } from '@/services/api/transactions';
import { createFinancialRuns, registerLogoutHook } from '@/session';

import {
  createTransferVerification,
  type TransferClaim,
  type VerifiedTransfer,
} from './createTransferVerification';

/**
 * Shared by all bubbles, so a settled transfer isn't asked about again when its bubble is mounted
 * anew.
 */
const lasting = new Map<string, VerifiedTransfer>();
registerLogoutHook(() => lasting.clear());

/** What the server says about a money message. A bubble for another message is another bubble. */
export function useTransferVerification(claim: TransferClaim) {
  // Runs on the first render only: a later change of claim has no effect.
  const [verification] = useState(() =>
    createTransferVerification(claim, {
      runs: createFinancialRuns(),
      verify: verifyChatTransfer,
      getOperation: getAsyncOperation,
      getTransactions: getPersonalTransactionsByHash,
      lasting,
    }),
  );
  useEffect(() => verification.start(), [verification]);
  return useSyncExternalStore(verification.subscribe, verification.getSnapshot);
}
