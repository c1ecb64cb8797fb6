import type { DoubtSince } from '@/services/api/moneyAnswer';

import type { DirectTransferIntentRecord } from './directIntentFormat';

/** Earlier versions didn't store when they sent a payment; they did it before this one was started. */
const startedAt = Date.now();

export const isRefused = ({ stage, attempts }: DirectTransferIntentRecord) =>
  stage === 'PREPARED' && attempts === 'REFUSED';

/** Since when a payment may have been made without anybody knowing. */
export function doubtOf({ stage, attempts = startedAt }: DirectTransferIntentRecord): DoubtSince {
  return stage === 'PREPARED' && typeof attempts === 'number' ? attempts : undefined;
}

export const isInDoubt = (record: DirectTransferIntentRecord) => doubtOf(record) !== undefined;

/** Whether somebody has been shown that it was accepted, or the chat room tells whoever looks there. */
export const isTold = ({ messageState, isSeen }: DirectTransferIntentRecord) =>
  messageState === 'SENT' || isSeen === true;

/**
 * Whether it may have been made without anybody having been shown it. A message in the room counts only
 * for payments of earlier versions: whoever left before it was sent may not have read it.
 */
export const isUnheardOf = (record: DirectTransferIntentRecord) =>
  record.operationId
    ? record.terminalStatus !== 'FAILED' && !(record.isSeen ?? isTold(record))
    : isInDoubt(record);
