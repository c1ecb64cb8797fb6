import { check } from './checks';
import type { WalletTransferIntentService } from './createWalletTransferIntentService';
import { isRefused, isUnheardOf } from './doubts';
import {
  normalizeWalletTransferDraft,
  type WalletTransferDraft,
} from './normalizeWalletTransferDraft';
import type { WalletTransferIntentRecord } from './walletIntentFormat';
import type { WalletTransferScope } from './walletTransferScope';

/**
 * An equal payment of before that may be all that the person wants: one that is open or still on its
 * way, or has arrived without anybody having seen it. To be asked for before every new one: whoever saw
 * no answer will try again, and must not pay twice.
 */
export async function findRetryableWalletIntent(
  service: Pick<WalletTransferIntentService, 'list' | 'reconcile'>,
  scope: WalletTransferScope,
  draft: WalletTransferDraft,
  isActive: () => boolean = () => true,
): Promise<WalletTransferIntentRecord | null> {
  const fingerprint = JSON.stringify(normalizeWalletTransferDraft(draft));
  const equal = (await service.list(scope)).filter((record) => record.fingerprint === fingerprint);
  // One that somebody has seen accepted says nothing about a later one whose answer got lost.
  const unheardOf = equal.filter(isUnheardOf);
  const open = equal.filter((record) => record.stage !== 'TERMINAL' && !isUnheardOf(record));
  for (const { idempotencyKey } of [...unheardOf, ...open]) {
    check(isActive(), 'WORKFLOW_CHANGED');
    const known = await service.reconcile(scope, idempotencyKey);
    check(isActive(), 'WORKFLOW_CHANGED');
    if (known.terminalStatus !== 'FAILED' && !isRefused(known)) return known;
  }
  return null;
}
