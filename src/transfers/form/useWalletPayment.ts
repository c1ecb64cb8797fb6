import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';

import { useFinancialAction } from '@/loading/useAction';
import { useVisit } from '@/loading/useVisit';
import { useDirectPaymentAuthorization } from '@/payments/public/useDirectPaymentAuthorization';

import {
  findRetryableWalletIntent,
  type WalletTransferDraft,
  type WalletTransferIntentRecord,
  walletTransferIntents,
  type WalletTransferOptions,
  walletTransferScope,
} from '../public/walletTransferIntents';
import { useWalletTransferDecisions } from '../questions/useWalletTransferDecisions';
import { hearOutcome } from '../walletIntents/hearOutcome';

type Payment = {
  draft: WalletTransferDraft;
  tokenName: string;
  /** Gets the payment as it is stored, also when the person has declined to prove that they pay. */
  onStored: (record: WalletTransferIntentRecord) => void;
  onFailed: (error: unknown) => void;
};

/**
 * Pays from the wallet what the person has confirmed, with all questions that this may need. An equal
 * payment of before whose outcome is open goes on instead of a new one:
 *
 *     const payment = useWalletPayment();
 *     payment.pay({ draft, tokenName: card.name, onStored, onFailed });
 *
 *     <WalletTransferDecisionSheet {...payment.decisionSheet} />
 *     <AuthorizationPinModal authorization={payment.authorization} />
 *
 * A press while it pays does nothing, and a screen that was left hears nothing.
 */
export function useWalletPayment() {
  const authorization = useDirectPaymentAuthorization();
  const decisions = useWalletTransferDecisions();
  const beginVisit = useVisit();
  const { run, isBusy } = useFinancialAction();

  const { onPinCancel } = authorization;
  useFocusEffect(useCallback(() => onPinCancel, [onPinCancel]));

  function pay({ draft, tokenName, onStored, onFailed }: Payment) {
    const isActive = beginVisit();
    const options: WalletTransferOptions = {
      tokenName,
      isActive,
      authorize: ({ session }, paymentRequest) =>
        authorization.authorize(session, { isActive, paymentRequest }),
      acknowledgeUnresolved: decisions.acknowledgeUnresolved,
      reconfirmReceiver: decisions.reconfirmReceiver,
    };
    void run(
      async ({ owner }) => {
        const scope = walletTransferScope(owner);
        const earlier = await findRetryableWalletIntent(
          walletTransferIntents,
          scope,
          draft,
          isActive,
        );
        // One that has arrived unseen may be all that the person wanted.
        const hasArrived = earlier?.stage === 'TERMINAL';
        if (!earlier || (hasArrived && (await decisions.confirmRepeat(earlier)))) {
          return walletTransferIntents.confirm(scope, draft, options);
        }
        if (hasArrived) return earlier;
        if (!(await decisions.confirmRetry(earlier))) return null;
        const { idempotencyKey } = earlier;
        return hearOutcome(idempotencyKey, isActive, () =>
          walletTransferIntents.retry(scope, idempotencyKey, options),
        );
      },
      (record) => record && isActive() && onStored(record),
      (error) => isActive() && onFailed(error),
    );
  }

  return { pay, isBusy, authorization, decisionSheet: decisions.sheetProps };
}
