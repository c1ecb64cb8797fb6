/*
 * Maps a record of a payment to a friend to a translation key and a tone.
 */
import { isRefused } from '../chatIntents/doubts';
import type { DirectTransferIntentRecord } from '../public/directTransferIntents';

const statuses = {
  PREPARED: { key: 'directTransferRecovery.unknownReceipt', tone: 'warning' },
  ACCEPTED: { key: 'directTransferRecovery.processing', tone: 'warning' },
  SUCCEEDED: { key: 'directTransferRecovery.succeeded', tone: 'success' },
  FAILED: { key: 'directTransferRecovery.failed', tone: 'danger' },
} as const;

/** What became of a payment to a friend, in words. */
export function directStatusOf(record: DirectTransferIntentRecord) {
  // A refused payment still at PREPARED, with no terminal status, thus reads as failed rather than
  // unknown.
  const { stage, terminalStatus = 'FAILED' } = record;
  return statuses[isRefused(record) || stage === 'TERMINAL' ? terminalStatus : stage];
}
