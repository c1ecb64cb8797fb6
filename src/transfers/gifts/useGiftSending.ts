/*
 * Takes a gift from the confirmation sheet through authorization and sending to its end on the
 * screen. `send` asks first, then runs `sendGift` with callbacks that open the PIN step and the
 * sheets for earlier payments, and hands the outcome to `finish` or the error to `explain`. Both
 * are skipped once the visit in which the gift was confirmed is over. The hook returns the props
 * of all these sheets, and the screen has to render them, or the questions behind them would have
 * nobody to answer them.
 */
import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';
import { Keyboard } from 'react-native';

import { useTranslation } from '@/i18n';
import { useAction } from '@/loading/useAction';
import { useVisit } from '@/loading/useVisit';
import { moneyTitles, ownReasonText } from '@/payments/public/moneyFault';
import { useDirectPaymentAuthorization } from '@/payments/public/useDirectPaymentAuthorization';
import { replaceRoute } from '@/platform/navigation';
import { getApiErrorCode } from '@/services/api/apiError';
import type { FinancialSession } from '@/session';

import type { DirectTransferInput } from '../chatIntents/normalizeDirectTransferDraft';
import { directTransferIntents } from '../public/directTransferIntents';
import { useQuestion } from '../questions/useQuestion';
import { useUnresolvedIntentAcknowledgement } from '../questions/useUnresolvedIntentAcknowledgement';
import { useWalletTransferDecisions } from '../questions/useWalletTransferDecisions';
import type { GiftEnd, GiftMaterial } from './createGiftSending';
import { giftFailureText } from './giftFailureText';
import { GiftSendContextError } from './GiftSendContextError';
import { sendGift } from './sendGift';

/** A gift as the person confirms it. */
export type ReadyGift = {
  session: FinancialSession;
  draft: DirectTransferInput;
  friendName: string;
  tokenName: string;
  symbol: string;
};

export type GiftSendingOptions = {
  /** Shows a message over the screen. */
  tell: (title: string, message: string) => void;
  /** The Token isn't what the form shows. */
  onChanged: (material: GiftMaterial) => void;
  onAccountChanged: () => void;
  /** The gift is on its way, but the form stays: it mustn't offer the same one again. */
  onPaid: () => void;
};

/** Sends a gift once the person has confirmed it, and ends in the chat room. */
export function useGiftSending(options: GiftSendingOptions) {
  const { tell, onChanged, onAccountChanged, onPaid } = options;
  const { t } = useTranslation();
  const confirmation = useQuestion<ReadyGift>();
  const unresolved = useUnresolvedIntentAcknowledgement();
  const decisions = useWalletTransferDecisions();
  const authorization = useDirectPaymentAuthorization();
  const beginVisit = useVisit();
  const { run, isBusy } = useAction();

  const { onPinCancel } = authorization;
  // The effect does nothing on focus but returns `onPinCancel` as its cleanup, so losing focus
  // cancels a PIN step that is still open. A new `onPinCancel` would run the cleanup as well, even
  // with the screen in focus.
  useFocusEffect(useCallback(() => onPinCancel, [onPinCancel]));

  function finish(end: GiftEnd, { session, draft, friendName }: ReadyGift) {
    // Not every end carries a key. Without one there is no stored payment to mark as seen.
    if ('idempotencyKey' in end) {
      // They read of it now, or else they are asked about it once more.
      void directTransferIntents.markSeen(session, end.idempotencyKey).catch(() => {});
    }
    switch (end.kind) {
      case 'sent':
        return replaceRoute('/chatx', { roomId: draft.roomId, title: friendName });
      case 'untold':
        // The form changes before the message appears, so the same gift is no longer on offer
        // behind it.
        onPaid();
        return tell(t(moneyTitles.accepted), t('directTransfer.messagePending'));
      case 'repeated':
        return tell('', t('directTransfer.unresolved'));
      case 'changed':
        onChanged(end.material);
        return tell('', t('giftCard.assetChanged'));
    }
  }

  function explain(error: unknown) {
    // Asked before anything else: money may have moved, so this error must not get a text that
    // says the gift wasn't sent.
    if (getApiErrorCode(error) === 'ACCEPTANCE_UNCERTAIN') {
      return tell(t(moneyTitles.unknown), ownReasonText(t, error) ?? t('directTransfer.uncertain'));
    }
    // Only the error of the context loader resets the form for the new account. The same code from
    // elsewhere goes on to `giftFailureText`, which answers it with null, so nothing is shown.
    if (error instanceof GiftSendContextError && error.code === 'SESSION_CHANGED') {
      tell('', t('directTransfer.accountChanged'));
      return onAccountChanged();
    }
    const text = giftFailureText(t, error);
    if (text) tell('', text);
  }

  async function send(gift: ReadyGift) {
    Keyboard.dismiss();
    // Begun before the question, so the time that the confirmation sheet is open belongs to this
    // visit too.
    const isActive = beginVisit();
    // Whoever declines ends here, before `run`: no payment is begun and there is no error to
    // explain.
    if (!(await confirmation.ask(gift))) return;
    const { session, draft } = gift;
    void run(
      () =>
        sendGift(session, draft, {
          // The arguments change places: the sender passes the request first, the authorization
          // wants the payer first. It also gets `isActive`, to tell whether the visit still lasts.
          authorize: (paymentRequest, payer) =>
            authorization.authorize(payer, { isActive, paymentRequest }),
          acknowledgeUnresolved: unresolved.request,
          confirmBesideWallet: decisions.acknowledgeUnresolved,
        }),
      (end) => isActive() && finish(end, gift),
      (error) => isActive() && explain(error),
    );
  }

  return {
    send,
    isBusy,
    authorization,
    decisionSheet: decisions.sheetProps,
    unresolvedSheet: unresolved.sheetProps,
    confirmSheet: {
      gift: confirmation.subject,
      onConfirm: confirmation.agree,
      onCancel: confirmation.decline,
    },
  };
}
