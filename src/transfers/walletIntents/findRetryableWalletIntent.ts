import { check } from './checks';
import type { WalletTransferIntentService } from './createWalletTransferIntentService';
import {
  normalizeWalletTransferDraft,
  type WalletTransferDraft,
} from './normalizeWalletTransferDraft';
import type { WalletTransferIntentRecord } from './walletIntentFormat';
import type { WalletTransferScope } from './walletTransferScope';

// Settled by a check whose caller had gone before it heard of the outcome.
const unheard = new Set<string>();

/**
 * An equal payment of before whose outcome nobody has seen yet. To be asked for before every new one:
 * whoever saw no answer will try again, and must not pay twice.
 */
export async function findRetryableWalletIntent(
  service: Pick<WalletTransferIntentService, 'list' | 'reconcile'>,
  scope: WalletTransferScope,
  draft: WalletTransferDraft,
  isActive: () => boolean = () => true,
): Promise<WalletTransferIntentRecord | null> {
  const fingerprint = JSON.stringify(normalizeWalletTransferDraft(draft));
  for (const { idempotencyKey, stage, ...record } of await service.list(scope)) {
    check(isActive(), 'WORKFLOW_CHANGED');
    const isOpen = stage !== 'TERMINAL' || unheard.has(idempotencyKey);
    if (!isOpen || record.fingerprint !== fingerprint) continue;
    unheard.add(idempotencyKey);
    const known = await service.reconcile(scope, idempotencyKey);
    check(isActive(), 'WORKFLOW_CHANGED');
    unheard.delete(idempotencyKey);
    // A success that only this check has found was hidden so far: it is shown, not paid again.
    if (known.terminalStatus !== 'FAILED') return known;
  }
  return null;
}
