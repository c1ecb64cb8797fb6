/*
 * Pays a friend from a chat and reports the end through the callbacks of the caller. It joins
 * payFriend to the questions that may come up on the way: the PIN, unresolved payments and equal
 * payments from the wallet. What the person did during one press is kept in local flags, which
 * decide afterwards whether a result is told as a payment, as a failure or not at all.
 */
import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';

import { useFinancialAction } from '@/loading/useAction';
import { useVisit } from '@/loading/useVisit';
import { useDirectPaymentAuthorization } from '@/payments/public/useDirectPaymentAuthorization';
import type { FinancialSession } from '@/session';

import { isSamePayer } from '../../intents/isSamePayer';
import {
  DirectTransferIntentError,
  type DirectTransferInput,
  type DirectTransferIntentRecord,
  directTransferIntents as chat,
} from '../../public/directTransferIntents';
import { useUnresolvedIntentAcknowledgement } from '../../questions/useUnresolvedIntentAcknowledgement';
import { useWalletTransferDecisions } from '../../questions/useWalletTransferDecisions';
import { equalPayments } from '../../ways/equalPayments';
import { payFriend } from '../../ways/payFriend';

type Payment = {
  draft: DirectTransferInput;
  /** The one that the cards were loaded with. */
  session: FinancialSession | undefined;
  onPaid: (record: DirectTransferIntentRecord) => void;
  /** The cards may be another account's: nothing was paid. */
  onAccountChanged: () => void;
  onFailed: (error: unknown) => void;
};

/** Pays a chat friend what the person has confirmed. A press while it pays does nothing. */
export function useChatTransfer() {
  const authorization = useDirectPaymentAuthorization();
  const unresolved = useUnresolvedIntentAcknowledgement();
  const decisions = useWalletTransferDecisions();
  const beginVisit = useVisit();
  const { run, isBusy } = useFinancialAction();

  const { onPinCancel } = authorization;
  // Hands onPinCancel over as the cleanup, so it runs when the page loses focus or goes away, not
  // when it gains focus. The callback must stay the same between renders, or the cleanup would run
  // while the PIN is still being asked.
  useFocusEffect(useCallback(() => onPinCancel, [onPinCancel]));

  function pay({ draft, session, onPaid, onAccountChanged, onFailed }: Payment) {
    const isActive = beginVisit();
    // Both flags belong to this one press. Kept outside of pay, they would carry an answer over to
    // the next payment.
    let wasAsked = false;
    let hasDeclined = false;

    void run(
      async ({ owner }) => {
        // Comes before payFriend, so nothing is sent for an account that the cards don't belong
        // to. The null ends in onAccountChanged below.
        if (!isSamePayer(owner, session)) return null;
        const record = await payFriend({ chat, equalPayments }, owner, draft, {
          confirmBesideWallet: decisions.acknowledgeUnresolved,
          authorize(paymentRequest, payer) {
            wasAsked = true;
            return authorization.authorize(payer, { isActive, paymentRequest });
          },
          async acknowledgeUnresolved(records) {
            // A page that was left counts as a refusal, without showing the question. The flag
            // keeps onFailed quiet about whatever error follows from it.
            const isAgreed = isActive() && (await unresolved.request(records));
            hasDeclined = !isAgreed;
            return isAgreed;
          },
        });
        // To go back to a room that has told of it already would look like a second payment.
        if (record.messageState === 'SENT' && !wasAsked) {
          // A record that is SENT though authorize was never called goes to onFailed, so it is
          // neither told through onPaid nor marked as seen here. SENT after authorize was called
          // goes through.
          throw new DirectTransferIntentError('UNRESOLVED_INTENT');
        }
        return { record, owner };
      },
      (paid) => {
        if (!isActive()) return;
        if (!paid) return onAccountChanged();
        onPaid(paid.record);
        void chat.markSeen(paid.owner, paid.record.idempotencyKey).catch(() => {}); // then it is shown once more
      },
      (error) => isActive() && !hasDeclined && onFailed(error),
    );
  }

  return {
    pay,
    isBusy,
    authorization,
    decisionSheet: decisions.sheetProps,
    unresolvedSheet: unresolved.sheetProps,
  };
}
