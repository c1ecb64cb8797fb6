import { isCurrentServerEnvironment } from '@/environment';
import { plainStore } from '@/platform/plainStore';
import { random } from '@/platform/random';
import * as orders from '@/services/api/orders';
import { transferToken } from '@/services/api/tokens';

import { presentSession } from '../intents/presentSession';
import { createWalletServerCalls } from '../walletIntents/createWalletServerCalls';
import { createWalletTransferIntentService } from '../walletIntents/createWalletTransferIntentService';
import type { WalletTransferIntentDependencies } from '../walletIntents/types';

export {
  normalizeWalletTransferDraft,
  type WalletTransferDraft,
} from '../walletIntents/normalizeWalletTransferDraft';
export type { WalletTransferOptions } from '../walletIntents/types';
export type { WalletTransferIntentRecord } from '../walletIntents/walletIntentFormat';
export { WalletTransferIntentError } from '../walletIntents/WalletTransferIntentError';
export {
  type WalletTransferScope,
  walletTransferScope,
} from '../walletIntents/walletTransferScope';

export function createWalletTransferProductionDependencies(): WalletTransferIntentDependencies {
  const checks = { presentSession, isCurrentEnvironment: isCurrentServerEnvironment };
  return {
    // Not the storage of one environment: that one is erased when a staging server changes.
    storage: plainStore,
    randomKey: random.uuid,
    ...checks,
    ...createWalletServerCalls({ ...orders, transferToken }, checks),
  };
}

/**
 * Pays addresses and merchants from the personal wallet. New payments go through `payFromWallet`, which
 * asks about equal ones first:
 *
 *     const draft = normalizeWalletTransferDraft({ kind: 'TRANSFER', … });
 *     const record = await payFromWallet({ wallet: walletTransferIntents, equalPayments }, session, draft, …);
 *     if (record) openRoute('/wallet-transfer-recovery', { intentId: record.idempotencyKey });
 */
export const walletTransferIntents = createWalletTransferIntentService(
  createWalletTransferProductionDependencies(),
);
