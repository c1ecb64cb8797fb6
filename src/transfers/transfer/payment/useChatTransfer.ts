import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';

import { useFinancialAction } from '@/loading/useAction';
import { useVisit } from '@/loading/useVisit';
import { useDirectPaymentAuthorization } from '@/payments/public/useDirectPaymentAuthorization';
import { isOutcomeUnknown } from '@/services/api/apiError';
import type { FinancialSession } from '@/session';

import {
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

const isSameSession = (a: FinancialSession, b: FinancialSession | undefined) =>
  a.userId === b?.userId &&
  a.walletAddress.toLowerCase() === b.walletAddress.toLowerCase() &&
  a.token === b.token &&
  a.revision === b.revision;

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
    let isProven = false;
    let hasDeclined = false;

    async function send(payer: FinancialSession) {
      try {
        return await directTransferIntents.confirm(payer, draft, {
          async authorize(paymentRequest) {
            wasAsked = true;
            const proof = await authorization.authorize(payer, { isActive, paymentRequest });
            isProven = proof !== false;
            return proof;
          },
          async acknowledgeUnresolved(records) {
            const isAgreed = isActive() && (await unresolved.request(records));
            hasDeclined = !isAgreed;
            return isAgreed;
          },
        });
      } catch (error) {
        // The engine's own errors come before the request, but for a token that was renewed meanwhile.
        const isLost =
          error instanceof DirectTransferIntentError
            ? error.code === 'SESSION_CHANGED'
            : isOutcomeUnknown(error);
        if (isProven && isLost) throw new DirectTransferIntentError('ACCEPTANCE_UNCERTAIN');
        throw error;
      }
    }

    void run(
      async ({ owner }) => {
        if (!isSameSession(owner, session)) return null;
        const record = await send(owner);
        // The room has told of it already: to go back there would look like a second payment.
        const isEarlier = !wasAsked && record.messageState === 'SENT';
        if (isEarlier) throw new DirectTransferIntentError('UNRESOLVED_INTENT');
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
