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
