import { check } from './checks';
import type { WalletTransferIntentService } from './createWalletTransferIntentService';
import { hearOutcome, isUnheard } from './hearOutcome';
import {
  normalizeWalletTransferDraft,
  type WalletTransferDraft,
} from './normalizeWalletTransferDraft';
import type { WalletTransferIntentRecord } from './walletIntentFormat';
import type { WalletTransferScope } from './walletTransferScope';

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
    const isOpen = stage !== 'TERMINAL' || isUnheard(idempotencyKey);
    if (!isOpen || record.fingerprint !== fingerprint) continue;
    const known = await hearOutcome(idempotencyKey, isActive, () =>
      service.reconcile(scope, idempotencyKey),
    );
    // A success that nobody has heard of so far is shown, not paid again.
    if (known.terminalStatus !== 'FAILED') return known;
  }
  return null;
}
