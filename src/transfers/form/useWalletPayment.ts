import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';

import { useFinancialAction } from '@/loading/useAction';
import { useVisit } from '@/loading/useVisit';
import { useDirectPaymentAuthorization } from '@/payments/public/useDirectPaymentAuthorization';
import { getApiErrorCode, isOutcomeUnknown } from '@/services/api/apiError';
import { authStore, type FinancialSession } from '@/session';

import {
  findRetryableWalletIntent,
  type WalletTransferDraft,
  type WalletTransferIntentRecord,
  walletTransferIntents,
  type WalletTransferOptions,
  type WalletTransferScope,
  walletTransferScope,
} from '../public/walletTransferIntents';
import { useWalletTransferDecisions } from '../questions/useWalletTransferDecisions';
import { hearOutcome } from '../walletIntents/hearOutcome';
import { WalletTransferIntentError } from '../walletIntents/WalletTransferIntentError';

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
    let isProven = false; // the request that pays leaves as soon as it is
    let hasDeclined = false;
    const options: WalletTransferOptions = {
      tokenName,
      isActive,
      async authorize({ session }, paymentRequest) {
        const proof = await authorization.authorize(session, { isActive, paymentRequest });
        isProven = proof !== false;
        return proof;
      },
      async acknowledgeUnresolved(records) {
        const isAgreed = await decisions.acknowledgeUnresolved(records);
        hasDeclined = !isAgreed;
        return isAgreed;
      },
      reconfirmReceiver: decisions.reconfirmReceiver,
    };
    const findEarlier = (scope: WalletTransferScope) =>
      findRetryableWalletIntent(walletTransferIntents, scope, draft, isActive);

    async function goOnOrBegin(scope: WalletTransferScope) {
      const earlier = await findEarlier(scope);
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
    }

    /** What became of a payment that was on its way when the payer's token was renewed. */
    async function findOvertaken({ userId }: FinancialSession) {
      const session = await authStore.prepareFinancialSession();
      if (session?.userId !== userId) return null;
      const record = await findEarlier(walletTransferScope(session));
      return record?.stage === 'ACCEPTED' || record?.stage === 'TERMINAL' ? record : null;
    }

    void run(
      async ({ owner }) => {
        try {
          return await goOnOrBegin(walletTransferScope(owner));
        } catch (error) {
          if (hasDeclined) return null;
          if (!isProven || !isOutcomeUnknown(error)) throw error;
          const isOvertaken = getApiErrorCode(error) === 'SESSION_CHANGED';
          const record = isOvertaken && (await findOvertaken(owner).catch(() => null));
          if (record) return record;
          throw new WalletTransferIntentError('ACCEPTANCE_UNCERTAIN');
        }
      },
      (record) => record && isActive() && onStored(record),
      (error) => isActive() && onFailed(error),
    );
  }

  return { pay, isBusy, authorization, decisionSheet: decisions.sheetProps };
}
