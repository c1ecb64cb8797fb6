import { useFocusEffect } from 'expo-router';
import { useCallback, useState } from 'react';

import type { TextKey } from '@/i18n';
import { useFinancialAction } from '@/loading/useAction';
import { useLoaded } from '@/loading/useLoaded';
import { useVisit } from '@/loading/useVisit';
import { useDirectPaymentAuthorization } from '@/payments/public/useDirectPaymentAuthorization';
import { accepted } from '@/services/api/accepted';
import { getApiErrorCode } from '@/services/api/apiError';
import { getChatFriends } from '@/services/api/chat';
import type { FinancialSession } from '@/session';

import {
  type DirectTransferIntentRecord,
  directTransferIntents,
} from '../public/directTransferIntents';
import { useQuestion } from '../questions/useQuestion';

type Act = (
  session: FinancialSession,
  key: string,
  isActive: () => boolean,
) => Promise<DirectTransferIntentRecord>;

type Feedback = { tone: 'info' | 'error'; text: TextKey };

const failureTexts: Record<string, TextKey | undefined> = {
  ACCEPTANCE_UNCERTAIN: 'directTransfer.uncertain',
  INTENT_STORAGE_INVALID: 'directTransfer.storageUnavailable',
};

export function useDirectRecovery() {
  const transfers = useLoaded((session) => directTransferIntents.list(session), [], {
    isFinancial: true,
    onFocus: true,
  });
  const friends = useLoaded((session) => accepted(getChatFriends(session)), [], {
    isFinancial: true,
    onFocus: true,
  });
  const authorization = useDirectPaymentAuthorization();
  const sameKeyRetry = useQuestion<DirectTransferIntentRecord>();
  const action = useFinancialAction();
  const beginVisit = useVisit();
  const [busyKey, setBusyKey] = useState<string>();
  const [feedback, setFeedback] = useState<Feedback>();

  const { onPinCancel } = authorization;
  useFocusEffect(
    useCallback(
      () => () => {
        onPinCancel();
        setFeedback(undefined);
      },
      [onPinCancel],
    ),
  );

  function run(
    { idempotencyKey: key }: DirectTransferIntentRecord,
    act: Act,
    feedbackOf: (changed: DirectTransferIntentRecord) => TextKey | false,
  ) {
    const isActive = beginVisit();
    setBusyKey(key);
    setFeedback(undefined);
    void action.run(
      ({ owner }) => act(owner, key, isActive),
      (changed) => {
        transfers.update((records) =>
          records.map((one) => (one.idempotencyKey === key ? changed : one)),
        );
        if (!isActive()) return;
        const text = feedbackOf(changed) || 'directTransferRecovery.updated';
        setFeedback({ tone: 'info', text });
      },
      (error) => {
        const code = getApiErrorCode(error) ?? '';
        if (!isActive() || code === 'AUTHORIZATION_CANCELLED') return;
        if (code === 'SESSION_CHANGED') return void transfers.refresh();
        const text = failureTexts[code] ?? 'directTransferRecovery.actionFailed';
        setFeedback({ tone: 'error', text });
      },
    );
  }

  return {
    transfers,
    friends: friends.phase === 'ready' ? friends.data : [],
    authorization,
    feedback,
    busyKey: action.isBusy ? busyKey : undefined,

    sameKeyRetry,
    async sendAgain(record: DirectTransferIntentRecord) {
      if (!(await sameKeyRetry.ask(record))) return;
      run(
        record,
        (session, key, isActive) =>
          directTransferIntents.retryMoney(session, key, {
            authorize: (paymentRequest) =>
              authorization.authorize(session, { isActive, paymentRequest }),
          }),
        () => false,
      );
    },

    check: (record: DirectTransferIntentRecord) =>
      run(
        record,
        directTransferIntents.reconcile,
        ({ stage }) => stage !== 'TERMINAL' && 'directTransferRecovery.noFinalStatus',
      ),

    tellAgain: (record: DirectTransferIntentRecord) =>
      run(
        record,
        (session, key) => directTransferIntents.retryMessage(session, key),
        ({ messageState }) => messageState !== 'SENT' && 'directTransfer.messagePending',
      ),
  };
}
