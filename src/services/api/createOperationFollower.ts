import { createStore } from '@/store/createStore';

import type { Accepted, ApiEnvelope, AsyncOperation } from './types';

/** Work that the server has accepted and finishes later. */
export type FollowedOperation = Pick<AsyncOperation, 'id' | 'type' | 'errorMessage' | 'txHash'> & {
  status: string;
  entityId?: string;
  entityType?: string;
};

export type AcceptedOperation = Pick<Accepted, 'operationId' | 'status'> & Partial<Accepted>;

/** What the screen knows better than the accepting answer. */
export type OperationDescription = Partial<
  Pick<FollowedOperation, 'type' | 'entityId' | 'entityType'>
>;

export type FollowerOptions = {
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

export const isOperationPending = (operation: FollowedOperation | null) =>
  operation !== null && !CALLBACK_OF_END[operation.status];

/** Asks for one operation again and again until it has ended, and reports the end once. */
export function createOperationFollower(
  getOperation: (
    operationId: string,
    contextId?: string | null,
  ) => Promise<ApiEnvelope<AsyncOperation>>,
) {
  const held = createStore<FollowedOperation | null>(null);
  let options: FollowerOptions = {};
  let isShown = false;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let round = 0;
  let reportedId: string | undefined;

  /** Drops the next question, and the answer to the last one. */
  function pause() {
    round += 1;
    clearTimeout(timer);
  }

  function askLater() {
    pause();
    const operation = held.getSnapshot();
    if (!isShown || !operation?.id || !isOperationPending(operation)) return;
    const mine = round;
    timer = setTimeout(async () => {
      // Out of reach, refused or empty: the next round asks again.
      const answer = await getOperation(operation.id, options.contextId).catch(() => null);
      if (mine !== round) return;
      if (answer?.code === 0 && answer.data) hold(answer.data);
      askLater();
    }, options.pollIntervalMs ?? 2000);
  }

  function hold(operation: FollowedOperation) {
    held.set(operation);
    const callback = CALLBACK_OF_END[operation.status];
    if (!callback || operation.id === reportedId) return;
    reportedId = operation.id;
    // Later, so that a screen has finished the line that began to follow.
    void Promise.resolve().then(() => {
      if (isShown && held.getSnapshot() === operation) options[callback]?.(operation);
    });
  }

  return {
    getSnapshot: held.getSnapshot,
    subscribe: held.subscribe,

    setOptions(next: FollowerOptions) {
      const isSameQuestion =
        next.contextId === options.contextId && next.pollIntervalMs === options.pollIntervalMs;
      options = next;
      if (!isSameQuestion) askLater();
    },

    /** The screen is there; gives the function to call when it goes. */
    start() {
      isShown = true;
      askLater();
      return () => {
        isShown = false;
        pause();
      };
    },

    track(accepted: AcceptedOperation, description: OperationDescription = {}) {
      const { operationId: id, status, entityId, entityType } = accepted;
      reportedId = undefined;
      hold({ id, type: 'ASYNC_OPERATION', status, entityId, entityType, ...description });
      askLater();
    },

    reset() {
      pause();
      reportedId = undefined;
      held.set(null);
    },
  };
}
