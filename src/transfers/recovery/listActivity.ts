import { isUuid } from '@tavrin/shared-domain';

import type { WalletTransferIntentRecord } from '../walletIntents/walletIntentFormat';

/** Latest first. With an id only that payment; an id that can't be one finds nothing. */
export function listActivity(
  records: readonly WalletTransferIntentRecord[],
  intentId: string | undefined,
): WalletTransferIntentRecord[] {
  const wanted = isUuid(intentId) ? intentId.toLowerCase() : null;
  const timeOf = ({ createdAt }: WalletTransferIntentRecord) =>
    createdAt === undefined ? 0 : Date.parse(createdAt);
  return [...records]
    .reverse()
    .filter(({ idempotencyKey }) => intentId === undefined || idempotencyKey === wanted)
    .sort((a, b) => timeOf(b) - timeOf(a));
}
