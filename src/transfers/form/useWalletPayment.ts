import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';

import { useFinancialAction } from '@/loading/useAction';
import { useVisit } from '@/loading/useVisit';
import { useDirectPaymentAuthorization } from '@/payments/public/useDirectPaymentAuthorization';

import {
  type WalletTransferDraft,
  type WalletTransferIntentRecord,
  walletTransferIntents,
} from '../public/walletTransferIntents';
import { useWalletTransferDecisions } from '../questions/useWalletTransferDecisions';
import { equalPayments } from '../ways/equalPayments';
import { payFromWallet } from '../ways/payFromWallet';

type Payment = {
  draft: WalletTransferDraft;
  tokenName: string;
  /** Gets the payment as it is stored, also when the person has declined to prove that they pay. */
  onStored: (record: WalletTransferIntentRecord) => void;
  /** Code `ACCEPTANCE_UNCERTAIN`: it may have been paid. Any other error: it hasn't. */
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
    let hasDeclined = false;
    void run(
      ({ owner }) =>
        payFromWallet({ wallet: walletTransferIntents, equalPayments }, owner, draft, {
          tokenName,
          isActive,
          authorize: ({ session }, paymentRequest) =>
            authorization.authorize(session, { isActive, paymentRequest }),
          async acknowledgeUnresolved(records) {
            const isAgreed = await decisions.acknowledgeUnresolved(records);
            hasDeclined = !isAgreed;
            return isAgreed;
          },
          reconfirmReceiver: decisions.reconfirmReceiver,
          confirmRetry: decisions.confirmRetry,
          confirmRepeat: decisions.confirmRepeat,
          confirmBesideOthers: decisions.acknowledgeUnresolved,
        }),
      (record) => record && isActive() && onStored(record),
      (error) => isActive() && !hasDeclined && onFailed(error),
    );
  }

  return { pay, isBusy, authorization, decisionSheet: decisions.sheetProps };
}
