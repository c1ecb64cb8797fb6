import { useMemo } from 'react';

import type { FollowedOperation } from '@/services/api/useAsyncOperation';

type Options = {
  /** The request that will name the operation is on its way. */
  httpInflight?: boolean;
};

/** What the status of a payment's operation says so far. */
export function useOperationOutcome(
  operation: Pick<FollowedOperation, 'status'> | null | undefined,
  { httpInflight = false }: Options = {},
) {
  const isKnown = operation != null;
  const status = operation?.status;
  return useMemo(() => {
    const isSettled = status === 'SUCCEEDED';
    const isFailed = status === 'FAILED' || status === 'CANCELLED';
    /** Money may have moved or not, until somebody has looked. */
    const isAmbiguous = status === 'RECONCILIATION_REQUIRED';
    const isOpen = isKnown && !isSettled && !isFailed && !isAmbiguous; // also when it lacks a status
    return { isSettled, isFailed, isAmbiguous, stillWorking: httpInflight || isOpen };
  }, [isKnown, status, httpInflight]);
}
