/*
 * Keeps the account's wallet payments loaded and runs checks and retries on them through run. A
 * changed record comes back from that work or from following the payment the page was opened for,
 * and replace puts it into the list in both cases. Leaving the page cancels the PIN question and
 * forgets the last error.
 */
import { useFocusEffect, useIsFocused } from 'expo-router';
import { useCallback, useState } from 'react';

import { useFinancialAction } from '@/loading/useAction';
import { useLoaded } from '@/loading/useLoaded';
import { useVisit } from '@/loading/useVisit';
import { useDirectPaymentAuthorization } from '@/payments/public/useDirectPaymentAuthorization';
import { getApiErrorCode } from '@/services/api/apiError';
import { useFinancialRuns } from '@/session';

import {
  type WalletTransferIntentRecord,
  walletTransferIntents,
  type WalletTransferScope,
  walletTransferScope,
} from '../public/walletTransferIntents';
import { useWalletTransferDecisions } from '../questions/useWalletTransferDecisions';
import { askingFirst } from '../ways/askingFirst';
import { equalPayments } from '../ways/equalPayments';
import { useFollowedPayment } from './useFollowedPayment';

/**
 * Null means that there is no changed record to show, as when the person declines the retry.
 */
type Work = (
  scope: WalletTransferScope,
  isActive: () => boolean,
) => Promise<WalletTransferIntentRecord | null>;

/** The payments of the account. The one that the page was opened for is followed to its end. */
export function useWalletActivity(intentId: string | undefined) {
  const activity = useLoaded(
    (session) => walletTransferIntents.list(walletTransferScope(session)),
    [],
    { isFinancial: true, onFocus: true },
  );
  const authorization = useDirectPaymentAuthorization();
  const decisions = useWalletTransferDecisions();
  const action = useFinancialAction();
  const beginVisit = useVisit();
  const runs = useFinancialRuns();
  const [busyKey, setBusyKey] = useState<string>();

  const { onPinCancel } = authorization;
  const { forgetError } = action;
  useFocusEffect(
    useCallback(
      () => () => {
        onPinCancel();
        forgetError();
      },
      [onPinCancel, forgetError],
    ),
  );

  const replace = (changed: WalletTransferIntentRecord) =>
    activity.update((records) =>
      records.map((one) => (one.idempotencyKey === changed.idempotencyKey ? changed : one)),
    );

  const isFocused = useIsFocused();
  // Only an ACCEPTED payment is followed. Once replace brings in its TERMINAL record, nothing
  // matches any more and the polling gets no key. The id from the route is lower-cased for the
  // comparison, as in listActivity.
  const isFollowed = ({ idempotencyKey, stage }: WalletTransferIntentRecord) =>
    idempotencyKey === intentId?.toLowerCase() && stage === 'ACCEPTED';
  const followed = activity.phase === 'ready' ? activity.data.find(isFollowed) : undefined;
  // Without focus no key is passed, so the server isn't asked on behalf of a page out of view.
  useFollowedPayment(isFocused ? followed?.idempotencyKey : undefined, replace);

  function run({ idempotencyKey }: WalletTransferIntentRecord, work: Work) {
    const isActive = beginVisit();
    setBusyKey(idempotencyKey);
    void action.run(
      async ({ owner }) => {
        try {
          // The await is needed: without it a rejected promise would leave the function past the
          // catch below.
          return await work(walletTransferScope(owner), isActive);
        } catch (error) {
          void activity.reload(); // whatever became of it is stored
          // Thrown on, the error ends up in action.error for the screen. After the visit or a
          // changed session it is dropped, and null keeps replace from being called.
          if (isActive() && getApiErrorCode(error) !== 'SESSION_CHANGED') throw error;
          return null;
        }
      },
      (changed) => changed && replace(changed),
    );
  }

  return {
    activity,
    authorization,
    decisionSheet: decisions.sheetProps,
    busyKey: action.isBusy ? busyKey : undefined,
    error: action.error,

    // The screen shows an action's error before a refresh failure, so an old one is cleared first.
    refresh() {
      forgetError();
      void activity.refresh();
    },

    /** The person sees that this payment was accepted. */
    markSeen: useCallback(
      async ({ idempotencyKey }: WalletTransferIntentRecord) => {
        const { owner } = await runs.begin();
        if (!owner) return;
        await walletTransferIntents
          .markSeen(walletTransferScope(owner), idempotencyKey)
          .catch(() => {}); // then it is shown once more
      },
      [runs],
    ),

    check: (record: WalletTransferIntentRecord) =>
      run(record, (scope) => walletTransferIntents.reconcile(scope, record.idempotencyKey)),

    resume: (record: WalletTransferIntentRecord) =>
      run(record, async (scope, isActive) => {
        // Asked inside run, so the payment counts as busy while the question stands; a no gives
        // null and leaves the record as it is.
        if (!(await decisions.confirmRetry(record))) return null;
        return walletTransferIntents.retry(scope, record.idempotencyKey, {
          isActive,
          authorize: askingFirst(
            () =>
              equalPayments.isWantedToGoOn(scope.session, record, decisions.acknowledgeUnresolved),
            ({ session }, paymentRequest) =>
              authorization.authorize(session, { isActive, paymentRequest }),
          ),
          reconfirmReceiver: decisions.reconfirmReceiver,
        });
      }),
  };
}
