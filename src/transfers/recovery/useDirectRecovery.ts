/*
 * Keeps the stored direct payments and the friend list loaded, and offers three ways to act on a
 * payment: send the money again, check its outcome, or send its message again. All three go
 * through run, which marks the payment busy, does the work, puts the changed record into the list
 * and words the result. The PIN authorization, the questions and the feedback are handed out for
 * the screen to draw.
 */
import { useFocusEffect } from 'expo-router';
import { useCallback, useState } from 'react';

import { type TextKey, type Translate, useTranslation } from '@/i18n';
import { useFinancialAction } from '@/loading/useAction';
import { useLoaded } from '@/loading/useLoaded';
import { useVisit } from '@/loading/useVisit';
import { ownReasonText } from '@/payments/public/moneyFault';
import { paymentErrorText } from '@/payments/public/paymentErrorText';
import { useDirectPaymentAuthorization } from '@/payments/public/useDirectPaymentAuthorization';
import { accepted } from '@/services/api/accepted';
import { getApiErrorCode, isOutcomeUnknown } from '@/services/api/apiError';
import { getChatFriends } from '@/services/api/friends';
import { type FinancialSession, useFinancialRuns } from '@/session';

import {
  type DirectTransferIntentRecord,
  directTransferIntents,
} from '../public/directTransferIntents';
import { useQuestion } from '../questions/useQuestion';
import { useWalletTransferDecisions } from '../questions/useWalletTransferDecisions';
import { askingFirst } from '../ways/askingFirst';
import { equalPayments } from '../ways/equalPayments';

type Act = (
  session: FinancialSession,
  key: string,
  isActive: () => boolean,
) => Promise<DirectTransferIntentRecord>;

type Feedback = { tone: 'info' | 'error'; text: string };

/**
 * The order matters: a reason of the error's own comes first, then the uncertain acceptance, which
 * keeps its own text whatever isOutcomeUnknown makes of it.
 */
function failureText(t: Translate, error: unknown) {
  const reason = ownReasonText(t, error);
  if (reason) return reason;
  if (getApiErrorCode(error) === 'ACCEPTANCE_UNCERTAIN') return t('directTransfer.uncertain');
  return isOutcomeUnknown(error)
    ? t('directTransferRecovery.actionFailed')
    : paymentErrorText(t, error, 'scan.payFailed');
}

export function useDirectRecovery() {
  const { t } = useTranslation();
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
  const decisions = useWalletTransferDecisions();
  const action = useFinancialAction();
  const beginVisit = useVisit();
  const runs = useFinancialRuns();
  const [busyKey, setBusyKey] = useState<string>();
  const [feedback, setFeedback] = useState<Feedback>();

  const { onPinCancel } = authorization;
  // Nothing happens on focus; the returned cleanup runs when the page loses it. The effect depends
  // on onPinCancel alone, and that has to stay the same function: a new one would run the cleanup
  // and cancel a PIN question while the page is still in view.
  useFocusEffect(
    useCallback(
      () => () => {
        onPinCancel();
        setFeedback(undefined);
      },
      [onPinCancel],
    ),
  );

  // feedbackOf names a text for a result that needs one, or gives false for the plain 'updated'. A
  // check that ends at stage ACCEPTED says noFinalStatus; one that ends at TERMINAL says updated.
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
        // The list is updated even when the visit is over, since the record has changed all the
        // same; only the feedback is held back.
        transfers.update((records) =>
          records.map((one) => (one.idempotencyKey === key ? changed : one)),
        );
        if (!isActive()) return;
        const text = feedbackOf(changed) || 'directTransferRecovery.updated';
        setFeedback({ tone: 'info', text: t(text) });
      },
      (error) => {
        void transfers.reload(); // whatever became of it is stored
        // These two show no message, though the list is still reloaded.
        const isQuiet = ['AUTHORIZATION_CANCELLED', 'SESSION_CHANGED'];
        if (!isActive() || isQuiet.includes(getApiErrorCode(error) ?? '')) return;
        setFeedback({ tone: 'error', text: failureText(t, error) });
      },
    );
  }

  return {
    transfers,
    friends: friends.phase === 'ready' ? friends.data : [],
    authorization,
    decisionSheet: decisions.sheetProps,
    feedback,
    busyKey: action.isBusy ? busyKey : undefined,

    sameKeyRetry,
    async sendAgain(record: DirectTransferIntentRecord) {
      // A no ends it here, before run has marked anything busy or begun a visit.
      if (!(await sameKeyRetry.ask(record))) return;
      run(
        record,
        (session, key, isActive) =>
          directTransferIntents.retryMoney(session, key, {
            authorize: askingFirst(
              () =>
                equalPayments.isWantedBesideWallet(
                  session,
                  { ...record.request, amountCents: record.amountCents },
                  decisions.acknowledgeUnresolved,
                ),
              (paymentRequest, payer) =>
                authorization.authorize(payer, { isActive, paymentRequest }),
            ),
          }),
        () => false,
      );
    },

    /** The person sees that this payment was accepted. */
    markSeen: useCallback(
      async ({ idempotencyKey }: DirectTransferIntentRecord) => {
        const { owner } = await runs.begin();
        if (!owner) return;
        await directTransferIntents.markSeen(owner, idempotencyKey).catch(() => {}); // then it is shown once more
      },
      [runs],
    ),

    check: (record: DirectTransferIntentRecord) =>
      run(
        record,
        directTransferIntents.reconcile,
        ({ stage }) => stage !== 'TERMINAL' && 'directTransferRecovery.noFinalStatus',
      ),

    // Takes no authorize function, unlike sendAgain: it goes through retryMessage, and a
    // messageState other than SENT is told as pending.
    tellAgain: (record: DirectTransferIntentRecord) =>
      run(
        record,
        (session, key) => directTransferIntents.retryMessage(session, key),
        ({ messageState }) => messageState !== 'SENT' && 'directTransfer.messagePending',
      ),
  };
}
