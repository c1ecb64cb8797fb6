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
import { isInDoubtInChat } from './isInDoubtInChat';

type Payment = {
  draft: WalletTransferDraft;
  tokenName: string;
  /** The person who is paid; missing for merchants and unknown addresses. */
  recipientId?: string;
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

  function pay({ draft, tokenName, recipientId, onStored, onFailed }: Payment) {
    const isActive = beginVisit();
    let hasDeclined = false;
    const options: WalletTransferOptions = {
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
        if (!earlier) {
          const mayRepeat = await isInDoubtInChat(owner, draft, recipientId);
          if (mayRepeat && !(await decisions.confirmBesideChat(draft))) return null;
          return walletTransferIntents.confirm(scope, draft, options);
        }

        const { idempotencyKey, stage, isUnseen } = earlier;
        const hasArrived = stage === 'TERMINAL';
        // The payment that was made before may be all that the person wants.
        if (hasArrived || (stage === 'ACCEPTED' && !isUnseen)) {
          if (!(await decisions.confirmRepeat(earlier))) return hasArrived ? earlier : null;
          await walletTransferIntents.markSeen(scope, idempotencyKey);
          return walletTransferIntents.confirm(scope, draft, options);
        }
        if (!(await decisions.confirmRetry(earlier))) return null;
        return walletTransferIntents.retry(scope, idempotencyKey, options);
      },
      (record) => record && isActive() && onStored(record),
      (error) => isActive() && !hasDeclined && onFailed(error),
    );
  }

  return { pay, isBusy, authorization, decisionSheet: decisions.sheetProps };
}
