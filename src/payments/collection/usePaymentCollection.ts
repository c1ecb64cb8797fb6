import { useState } from 'react';
import { Keyboard } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import { getLocalizedApiErrorMessage, wordsOf } from '@/i18n/apiErrors';
import { useAction } from '@/loading/useAction';
import { accepted } from '@/services/api/accepted';
import {
  getPaymentSession,
  type PaymentRequestAnswer,
  requestPaymentSession,
} from '@/services/api/payments';
import type { PaymentSessionPreview } from '@/services/api/types';
import { useAsyncOperation } from '@/services/api/useAsyncOperation';

import { classifyPaymentErrorCode } from '../public/classifyPaymentErrorCode';
import { useOperationOutcome } from '../public/useOperationOutcome';
import { isInDoubt } from '../sessions/isInDoubt';
import { readSessionStatus } from '../sessions/readSessionStatus';
import { usePaymentSessionStatus } from '../sessions/usePaymentSessionStatus';
import { type AmountGranularityIssue, judgeAmount } from './judgeAmount';

/** What the merchant has scanned, and the wallet that shall collect. */
export type ScannedCode = { sessionId: string; scanSecret: string; contextId: string };

export type CollectionEnd =
  { tone: 'success' } | { tone: 'info' | 'error'; title: TextKey; message: string };

type Requested = { answer: PaymentRequestAnswer } | { refusal: string };

/** Asks the payer for an amount. After a lost answer the session itself says what was asked. */
async function request(code: ScannedCode, amount: string): Promise<Requested> {
  const { sessionId, scanSecret, contextId } = code;
  try {
    const sent = await requestPaymentSession(sessionId, { scanSecret, amount }, { contextId });
    return sent.code === 0 && sent.data ? { answer: sent.data } : { refusal: sent.message };
  } catch (error) {
    console.error('Payment session request failed:', error);
    if (!isInDoubt(error)) throw error;
    const session = await accepted(getPaymentSession(sessionId, { contextId })).catch(() => null);
    const { isWaitingForPayer, isAuthorizing, isSucceeded } = readSessionStatus(session?.status);
    if (!session || !(isWaitingForPayer || isAuthorizing || isSucceeded)) throw error;
    const { status, amount: asked, pollingIntervalMs } = session;
    return { answer: { status, amount: asked, pollingIntervalMs } };
  }
}

/** Collects one payment: the amount, the request, and then the payer's answer or the money's way. */
export function usePaymentCollection(scanned: ScannedCode, preview: PaymentSessionPreview) {
  const { t } = useTranslation();
  const { sessionId } = scanned;
  const contextId = preview.receiver.contextId || scanned.contextId;
  const [amount, setAmount] = useState('');
  const [complaint, setComplaint] = useState<string>();
  const [answer, setAnswer] = useState<PaymentRequestAnswer>();
  const requesting = useAction();

  const isWaitingForPayer = answer?.status === 'REQUESTED';
  const isFollowingSession = answer !== undefined && (isWaitingForPayer || !answer.operationId);
  const session = usePaymentSessionStatus({
    sessionId: isFollowingSession ? sessionId : null,
    contextId,
    pollIntervalMs: answer?.pollingIntervalMs,
  });
  const { operation, track } = useAsyncOperation({ contextId });
  const payment = useOperationOutcome(operation, { httpInflight: requesting.isBusy });

  const { isAmount, isOverCap, issue } = judgeAmount(amount, preview);
  const issueText = issue && t(issueTexts[issue].text, { unit: issueTexts[issue].unit(preview) });

  function take(requested: Requested) {
    if ('refusal' in requested) {
      const { refusal } = requested;
      return setComplaint(
        getLocalizedApiErrorMessage(t, refusal, 'paymentScanConfirm.requestFailedHint'),
      );
    }
    const { status, operationId } = requested.answer;
    setAnswer(requested.answer);
    if (status === 'REQUESTED' || !operationId) return;
    const entity = { type: 'PAYMENT_SESSION', entityType: 'PAYMENT_SESSION', entityId: sessionId };
    track({ operationId, status: 'PROCESSING' }, entity);
  }

  const isPayerUnprepared =
    classifyPaymentErrorCode(requesting.error) === 'PAYMENT_AUTH_NOT_CONFIGURED';

  function findEnd(): CollectionEnd | null {
    const failed = (errorMessage?: string | null): CollectionEnd => ({
      tone: 'error',
      title: 'paymentScanConfirm.collectFailed',
      message: getLocalizedApiErrorMessage(
        t,
        errorMessage ?? '',
        'paymentScanConfirm.collectFailedHint',
      ),
    });
    if (isPayerUnprepared) {
      return {
        tone: 'error',
        title: 'paymentScanConfirm.authNotConfiguredTitle',
        message: t('paymentScanConfirm.authNotConfiguredHint'),
      };
    }
    if (isFollowingSession) {
      if (session.isSucceeded) return { tone: 'success' };
      return session.isTerminalFailure ? failed() : null;
    }
    if (payment.isSettled) return { tone: 'success' };
    if (payment.isAmbiguous) {
      return {
        tone: 'info',
        title: 'paymentScanConfirm.resultUnknownTitle',
        message: t('paymentScanConfirm.resultUnknownHint'),
      };
    }
    return payment.isFailed ? failed(operation?.errorMessage) : null;
  }

  return {
    /** As the server has recorded it, once it has. */
    amount: answer?.amount ?? amount,
    isOverCap,
    issueText,
    canConfirm: amount.trim() !== '' && !isOverCap && !issue,
    complaint:
      complaint ??
      (requesting.error === undefined
        ? undefined
        : getLocalizedApiErrorMessage(
            t,
            wordsOf(requesting.error),
            'paymentScanConfirm.requestFailedHint',
          )),
    isBusy: isFollowingSession ? !session.isTerminal : payment.stillWorking,
    isWaitingForPayer,
    end: findEnd(),

    changeAmount(typed: string) {
      setAmount(typed);
      setComplaint(undefined);
      requesting.forgetError();
    },

    confirm() {
      Keyboard.dismiss();
      setComplaint(isAmount ? undefined : t('paymentScanConfirm.invalidAmount'));
      if (!isAmount || isOverCap || issue) return;
      void requesting.run(() => request({ ...scanned, contextId }, amount.trim()), take);
    },
  };
}

const issueTexts: Record<
  AmountGranularityIssue,
  { text: TextKey; unit: (preview: PaymentSessionPreview) => string | undefined }
> = {
  WHOLE_UNIT: { text: 'scan.integerAmountRequired', unit: () => undefined },
  USAGE_PRICE_MULTIPLE: {
    text: 'scan.usagePriceMultipleRequired',
    unit: ({ token }) => token.usagePrice,
  },
  FACE_VALUE_MULTIPLE: {
    text: 'scan.faceValueMultipleRequired',
    unit: ({ token }) => token.faceValue,
  },
};
