import { useCallback, useState } from 'react';

import { usePolling } from '@/loading/usePolling';

import { answered } from './answered';
import { getAsyncOperation } from './transactions';
import type { Accepted, AsyncOperation } from './types';

/** Work that the server has accepted and finishes later. */
export type FollowedOperation = Pick<AsyncOperation, 'id' | 'type' | 'errorMessage' | 'txHash'> & {
  status: string;
  entityId?: string;
  entityType?: string;
};

type AcceptedOperation = Pick<Accepted, 'operationId' | 'status'> & Partial<Accepted>;

/** What the screen knows better than the accepting answer. */
type OperationDescription = Partial<Pick<FollowedOperation, 'type' | 'entityId' | 'entityType'>>;

type Options = {
  pollIntervalMs?: number;
  /** The wallet that the operation was started for. */
  contextId?: string | null;
  onSuccess?: (operation: FollowedOperation) => void;
  onFailure?: (operation: FollowedOperation) => void;
  /** The outcome is unknown until somebody has looked at it. */
  onNeedsReview?: (operation: FollowedOperation) => void;
};

const CALLBACK_OF_END: Record<string, 'onSuccess' | 'onFailure' | 'onNeedsReview' | undefined> = {
  SUCCEEDED: 'onSuccess',
  FAILED: 'onFailure',
  CANCELLED: 'onFailure',
  RECONCILIATION_REQUIRED: 'onNeedsReview',
};

export const isOperationOver = ({ status }: { status: string }) =>
  CALLBACK_OF_END[status] !== undefined;

/** Follows the operation that a screen started, for as long as the screen is there. */
export function useAsyncOperation({ pollIntervalMs, contextId, ...callbacks }: Options = {}) {
  const [tracked, setTracked] = useState<FollowedOperation | null>(null);
  const { answer } = usePolling<FollowedOperation>(
    () => (tracked?.id ? answered(getAsyncOperation(tracked.id, contextId)) : null),
    [tracked, contextId],
    {
      first: tracked ?? undefined,
      isOver: isOperationOver,
      everyMs: pollIntervalMs,
      onEnd(operation) {
        const callback = CALLBACK_OF_END[operation.status];
        if (callback && operation.id) callbacks[callback]?.(operation);
      },
    },
  );

  const track = useCallback(
    (accepting: AcceptedOperation, description: OperationDescription = {}) => {
      const { operationId, status, entityId, entityType } = accepting;
      const known = { id: operationId, type: 'ASYNC_OPERATION', status, entityId, entityType };
      setTracked({ ...known, ...description });
    },
    [],
  );
  const reset = useCallback(() => setTracked(null), []);

  const operation = answer ?? null;
  return { operation, isPending: operation !== null && !isOperationOver(operation), track, reset };
}
