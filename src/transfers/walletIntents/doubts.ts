import { type DoubtSince, REQUEST_LIFETIME_MS } from '@/services/api/moneyAnswer';

import type { WalletTransferIntentRecord } from './walletIntentFormat';

export const isRefused = ({ attempts }: WalletTransferIntentRecord) => attempts === 'REFUSED';

export const refused = (record: WalletTransferIntentRecord): WalletTransferIntentRecord => ({
  ...record,
  attempts: 'REFUSED',
});

/** Since when a payment may have been made without anybody knowing. */
export function doubtOf(record: WalletTransferIntentRecord): DoubtSince {
  const { stage, draft, order, attempts = madeAt(record) } = record;
  const isAccepted = stage === 'ACCEPTED' || stage === 'TERMINAL';
  const canBePaid = draft.kind === 'TRANSFER' || order !== undefined;
  return !isAccepted && canBePaid && typeof attempts === 'number' ? attempts : undefined;
}

/** Whether it may have been made without anybody having been shown it. */
export const isUnheardOf = (record: WalletTransferIntentRecord) =>
  record.isUnseen === true || doubtOf(record) !== undefined;

export const madeAt = ({ createdAt = '' }: WalletTransferIntentRecord) =>
  Date.parse(createdAt) || 0;

/** Whether nothing that was sent at this time can still be on its way. */
export const isLongAgo = (time: number) => Date.now() - time > REQUEST_LIFETIME_MS;
