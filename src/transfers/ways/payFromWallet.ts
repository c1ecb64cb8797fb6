import type { FinancialSession } from '@/session/types';

import type { WalletTransferIntentService } from '../walletIntents/createWalletTransferIntentService';
import { findRetryableWalletIntent } from '../walletIntents/findRetryableWalletIntent';
import type { WalletTransferDraft } from '../walletIntents/normalizeWalletTransferDraft';
import type { WalletTransferOptions } from '../walletIntents/types';
import type { WalletTransferIntentRecord } from '../walletIntents/walletIntentFormat';
import { walletTransferScope } from '../walletIntents/walletTransferScope';
import { askingFirst } from './askingFirst';
import type { Ask, EqualPayments } from './createEqualPayments';

type Engines = {
  wallet: WalletTransferIntentService;
  equalPayments: Pick<EqualPayments, 'isWantedBesideChats' | 'isWantedToGoOn'>;
};

type AskAboutOne = (record: WalletTransferIntentRecord) => Promise<boolean>;
type Options = WalletTransferOptions & {
  /** Whether to go on with this payment instead of a new one. */
  confirmRetry: AskAboutOne;
  /** Whether to pay once more what has arrived, or is on its way. */
  confirmRepeat: AskAboutOne;
  /** Whether to pay beside equal payments that have left another way, or may have. */
  confirmBesideOthers: Ask;
};

/**
 * Pays from the wallet what the person has confirmed. An equal payment of before whose outcome is open
 * goes on instead of a new one. Gives the payment as it is stored, or null when the person has changed
 * their mind.
 */
export async function payFromWallet(
  { wallet, equalPayments }: Engines,
  session: FinancialSession,
  draft: WalletTransferDraft,
  { confirmRetry, confirmRepeat, confirmBesideOthers, ...options }: Options,
): Promise<WalletTransferIntentRecord | null> {
  const scope = walletTransferScope(session);
  const earlier = await findRetryableWalletIntent(wallet, scope, draft, options.isActive);
  if (earlier) {
    const { idempotencyKey, stage, isUnseen } = earlier;
    const hasArrived = stage === 'TERMINAL';
    if (!hasArrived && (stage !== 'ACCEPTED' || isUnseen)) {
      if (!(await confirmRetry(earlier))) return null;
      const isWanted = () => equalPayments.isWantedToGoOn(session, earlier, confirmBesideOthers);
      const authorize = askingFirst(isWanted, options.authorize);
      return wallet.retry(scope, idempotencyKey, { ...options, authorize });
    }
    // The payment that was made before may be all that the person wants.
    if (!(await confirmRepeat(earlier))) return hasArrived ? earlier : null;
    await wallet.markSeen(scope, idempotencyKey);
  }
  const isWanted = await equalPayments.isWantedBesideChats(session, draft, confirmBesideOthers);
  return isWanted ? wallet.confirm(scope, draft, options) : null;
}
