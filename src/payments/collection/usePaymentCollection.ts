/*
 * Drives one collection from the typed amount to its end. `confirm` sends the request, and `take`
 * stores the answer, which decides what is followed: the session while the payer has yet to
 * respond or no operation id is known, otherwise the operation. `isBusy` and `end` are read from
 * whichever of the two is followed. If a request fails but may still have arrived, the session is
 * polled, and a request found there goes through `take` like a direct answer.
 */
import { useState } from 'react';
import { Keyboard } from 'react-native';

import { useTranslation } from '@/i18n';
import { getLocalizedApiErrorMessage, wordsOf } from '@/i18n/apiErrors';
import { useAction } from '@/loading/useAction';
import { usePolling } from '@/loading/usePolling';
import { answered } from '@/services/api/answered';
import { getPaymentSession, type PaymentRequestAnswer } from '@/services/api/paymentSessions';
import type { PaymentSessionPreview } from '@/services/api/types';
import { useAsyncOperation } from '@/services/api/useAsyncOperation';

import { classifyPaymentErrorCode } from '../public/classifyPaymentErrorCode';
import { useOperationOutcome } from '../public/useOperationOutcome';
import { mayBeDone } from '../sessions/mayBeDone';
import { usePaymentSessionStatus } from '../sessions/usePaymentSessionStatus';
import { findCollectionEnd } from './findCollectionEnd';
import { judgeAmount } from './judgeAmount';
import { answerFrom, requestPayment, type ScannedCode, wasRequested } from './requestPayment';

/** Collects one payment: the amount, the request, and then the payer's answer or the money's way. */
export function usePaymentCollection(scanned: ScannedCode, preview: PaymentSessionPreview) {
  const { t } = useTranslation();
  const { sessionId } = scanned;
  // The receiver named by the preview wins over the scanned wallet, and the request, the polling
  // and the result all use this one id.
  const contextId = preview.receiver.contextId || scanned.contextId;
  const [amount, setAmount] = useState('');
  const [complaint, setComplaint] = useState<string>();
  const [answer, setAnswer] = useState<PaymentRequestAnswer>();
  // Reset by the next `confirm`, not when a request ends, so it counts only together with
  // `requesting.isBusy`.
  const [isServerSilent, setIsServerSilent] = useState(false);
  // Stays true once set; a new request or an answer closes the polling through `isLateOneOpen`.
  const [mayArriveLate, setMayArriveLate] = useState(false);
  const requesting = useAction();

  const isWaitingForPayer = answer?.status === 'REQUESTED';
  // REQUESTED follows the session even if an operation id came along. Another status follows it
  // only while that id is missing.
  const isFollowingSession = answer !== undefined && (isWaitingForPayer || !answer.operationId);
  const session = usePaymentSessionStatus({
    sessionId: isFollowingSession ? sessionId : null,
    contextId,
    pollIntervalMs: answer?.pollingIntervalMs,
  });
  // A request that timed out may reach the server after the page has read that there was none.
  const isLateOneOpen = mayArriveLate && !answer && !requesting.isBusy;
  usePolling(
    () => (isLateOneOpen ? answered(getPaymentSession(sessionId, { contextId })) : null),
    [isLateOneOpen, sessionId, contextId],
    { isOver: wasRequested, onEnd: (late) => take(answerFrom(late)) },
  );
  const { operation, track } = useAsyncOperation({ contextId });
  const outcome = useOperationOutcome(operation, { httpInflight: requesting.isBusy });
  const { isAmount, isOverCap, issue } = judgeAmount(amount, preview);

  const failure =
    requesting.error === undefined
      ? undefined
      : getLocalizedApiErrorMessage(
          t,
          wordsOf(requesting.error),
          'paymentScanConfirm.requestFailedHint',
        );

  // Tracking starts in exactly the case where `isFollowingSession` turns false. The two conditions
  // must change together, or an answer would have nothing that follows it.
  function take(requested: PaymentRequestAnswer) {
    const { status, operationId } = requested;
    setAnswer(requested);
    if (status === 'REQUESTED' || !operationId) return;
    const entity = { type: 'PAYMENT_SESSION', entityType: 'PAYMENT_SESSION', entityId: sessionId };
    track({ operationId, status: 'PROCESSING' }, entity);
  }

  // `canConfirm` is also true for text that is no amount, such as "1,5": judgeAmount then reports
  // neither cap nor issue, and `confirm` answers with a complaint.
  return {
    /** Of the wallet that collects. */
    contextId,
    /** As the server has recorded it, once it has. */
    amount: answer?.amount ?? amount,
    isOverCap,
    issue,
    canConfirm: amount.trim() !== '' && !isOverCap && !issue,
    complaint: complaint ?? failure,
    isBusy: isFollowingSession ? !session.isTerminal : outcome.stillWorking,
    isWaitingForPayer,
    end: findCollectionEnd({
      isPayerUnprepared:
        classifyPaymentErrorCode(requesting.error) === 'PAYMENT_AUTH_NOT_CONFIGURED',
      isUnanswered: requesting.isBusy && isServerSilent,
      session: isFollowingSession ? session : null,
      operation: { ...outcome, errorMessage: operation?.errorMessage },
    }),

    changeAmount(typed: string) {
      setAmount(typed);
      setComplaint(undefined);
      // A request error would otherwise remain as the complaint, and one about missing payment
      // authentication would keep the result in place of the form.
      requesting.forgetError();
    },

    confirm() {
      Keyboard.dismiss();
      setComplaint(isAmount ? undefined : t('paymentScanConfirm.invalidAmount'));
      // Checked again here, so that no request leaves with a bad amount even if the caller ignores
      // `canConfirm`.
      if (!isAmount || isOverCap || issue) return;
      setIsServerSilent(false);
      void requesting.run(
        ({ isWanted }) =>
          requestPayment({ ...scanned, contextId }, amount.trim(), {
            isWanted,
            onSilence: () => setIsServerSilent(true),
          }),
        take,
        (error) => mayBeDone(error) && setMayArriveLate(true),
      );
    },
  };
}
