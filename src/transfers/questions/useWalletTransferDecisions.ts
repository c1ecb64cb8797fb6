import { useMemo } from 'react';

import { copyOf } from '../intents/copyOf';
import type { WalletTransferIntentRecord } from '../walletIntents/walletIntentFormat';
import { useQuestion } from './useQuestion';

export type WalletTransferDecision = {
  /**
   * unresolved: pay although the outcome of these is open? receiver: pay the wallet that the server has
   * chosen? retry: go on with this payment? paid: pay once more what has arrived, or is on its way?
   */
  kind: 'unresolved' | 'receiver' | 'retry' | 'paid';
  records: WalletTransferIntentRecord[];
};

/**
 * The questions of a payment from the wallet, for the options of the engine:
 *
 *     const decisions = useWalletTransferDecisions();
 *     const { acknowledgeUnresolved, reconfirmReceiver } = decisions;
 *     walletTransferIntents.confirm(scope, draft, { authorize, acknowledgeUnresolved, reconfirmReceiver });
 *
 *     <WalletTransferDecisionSheet {...decisions.sheetProps} />
 */
export function useWalletTransferDecisions() {
  const { ask, cancel, subject, agree, decline } = useQuestion<WalletTransferDecision>();
  const questions = useMemo(() => {
    type Kind = WalletTransferDecision['kind'];
    const askAbout = (kind: Kind) => (records: WalletTransferIntentRecord[]) =>
      ask({ kind, records: copyOf(records) });
    const askAboutOne = (kind: Kind) => (record: WalletTransferIntentRecord) =>
      ask({ kind, records: copyOf([record]) });
    return {
      acknowledgeUnresolved: askAbout('unresolved'),
      reconfirmReceiver: askAboutOne('receiver'),
      confirmRetry: askAboutOne('retry'),
      confirmRepeat: askAboutOne('paid'),
      cancel,
    };
  }, [ask, cancel]);
  return { ...questions, sheetProps: { decision: subject, onConfirm: agree, onCancel: decline } };
}
