import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';

import { useFinancialAction } from '@/loading/useAction';
import { useVisit } from '@/loading/useVisit';
import { useDirectPaymentAuthorization } from '@/payments/public/useDirectPaymentAuthorization';
import { isSameAddress } from '@/services/api/isSameAddress';
import type { FinancialSession } from '@/session';

import {
  type DirectTransferConfirmOptions,
  DirectTransferIntentError,
  type DirectTransferInput,
  type DirectTransferIntentRecord,
  directTransferIntents,
} from '../../public/directTransferIntents';
import { useUnresolvedIntentAcknowledgement } from '../../questions/useUnresolvedIntentAcknowledgement';

type Payment = {
  draft: DirectTransferInput;
  /** The one that the cards were loaded with. */
  session: FinancialSession | undefined;
  onPaid: (record: DirectTransferIntentRecord) => void;
  /** The cards may be another account's: nothing was paid. */
  onAccountChanged: () => void;
  onFailed: (error: unknown) => void;
};

/** Whether both are of one account, its token renewed meanwhile or not. */
const isSameAccount = (a: FinancialSession, b: FinancialSession | undefined) =>
  a.userId === b?.userId && isSameAddress(a.walletAddress, b.walletAddress);

/** Pays a chat friend what the person has confirmed. A press while it pays does nothing. */
export function useChatTransfer() {
  const authorization = useDirectPaymentAuthorization();
  const unresolved = useUnresolvedIntentAcknowledgement();
  const beginVisit = useVisit();
  const { run, isBusy } = useFinancialAction();

  const { onPinCancel } = authorization;
  useFocusEffect(useCallback(() => onPinCancel, [onPinCancel]));

  function pay({ draft, session, onPaid, onAccountChanged, onFailed }: Payment) {
    const isActive = beginVisit();
    let wasAsked = false;
    let hasDeclined = false;

    const options: DirectTransferConfirmOptions = {
      authorize(paymentRequest, payer) {
        wasAsked = true;
        return authorization.authorize(payer, { isActive, paymentRequest });
      },
      async acknowledgeUnresolved(records) {
        const isAgreed = isActive() && (await unresolved.request(records));
        hasDeclined = !isAgreed;
        return isAgreed;
      },
    };
    void run(
      async ({ owner }) => {
        if (!isSameAccount(owner, session)) return null;
        const record = await directTransferIntents.confirm(owner, draft, options);
        const isTold = record.messageState === 'SENT';
        // To go back to a room that has told of it already would look like a second payment.
        if (isTold && !wasAsked) throw new DirectTransferIntentError('UNRESOLVED_INTENT');
        if (!isTold && isActive()) {
          const { idempotencyKey } = record;
          await directTransferIntents.markSeen(owner, idempotencyKey).catch(() => {}); // told below
        }
        return record;
      },
      (record) => {
        if (!isActive()) return;
        if (record) onPaid(record);
        else onAccountChanged();
      },
      (error) => isActive() && !hasDeclined && onFailed(error),
    );
  }

  return { pay, isBusy, authorization, unresolvedSheet: unresolved.sheetProps };
}
