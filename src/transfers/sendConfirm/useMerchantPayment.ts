/*
 * Takes a merchant payment from the button to the wallet in two steps. handlePay checks the form
 * and stores the resulting draft as pending, which leads to the question; handleConfirmed hands
 * that same draft to `pay`. A failed check and a failed payment are both told through showFault.
 */
import { useState } from 'react';
import { Keyboard } from 'react-native';

import { useTranslation } from '@/i18n';
import { useSettled } from '@/loading/useSettled';
import { moneyFault } from '@/payments/public/moneyFault';
import { openRoute } from '@/platform/navigation';

import type { useFeedback } from '../form/useFeedback';
import { useWalletPayment } from '../form/useWalletPayment';
import type { WalletTransferDraft } from '../public/walletTransferIntents';
import { checkPayment, type MerchantPayment } from './checkPayment';

type Pending = { workflow: string; draft: WalletTransferDraft };

type Options = Pick<ReturnType<typeof useFeedback>, 'showFault' | 'clearFeedback'> & {
  reloadCards: () => void;
};

/** The keyboard gets out of the way first. */
const SHEET_DELAY_MS = 100;

/** From the press on the button to the payment: the checks, the question, the payment itself. */
export function useMerchantPayment(
  form: MerchantPayment,
  { showFault, clearFeedback, reloadCards }: Options,
) {
  const { t } = useTranslation();
  const { pay, ...payment } = useWalletPayment();
  const [pending, setPending] = useState<Pending | null>(null);
  // isAsking compares this with `pending` by identity, so the question waits until the settled
  // value is the very object just stored.
  const settled = useSettled(pending, SHEET_DELAY_MS);

  // People confirm what they see: a question about anything else is dropped.
  const { recipient, merchant, card, amount } = form;
  const workflow = JSON.stringify([recipient, merchant?.merchantId, card?.contractAddress, amount]);
  // If the question was about amount 5 and the form now says 6, the two strings differ and the
  // draft is dropped. Setting state during render makes React render again at once, before the
  // outdated question is painted.
  if (pending && pending.workflow !== workflow) setPending(null);

  function explain(error: unknown) {
    const fault = moneyFault(t, error);
    if (!fault) return;
    showFault(fault.title, fault.message, fault.tone);
    reloadCards(); // they may hold less than the page shows
  }

  return {
    ...payment,
    isAsking: pending !== null && pending === settled,
    cancel: () => setPending(null),

    handlePay() {
      Keyboard.dismiss();
      clearFeedback();
      const checked = checkPayment(form);
      if ('draft' in checked) return setPending({ workflow, draft: checked.draft });
      const { title, message, values } = checked.fault;
      showFault(title, t(message, values));
    },

    handleConfirmed() {
      if (!pending) return;
      // Cleared first so that the question closes; `pay` still gets the draft this render
      // captured.
      setPending(null);
      pay({
        draft: pending.draft,
        tokenName: card?.name ?? '',
        onStored: ({ idempotencyKey }) =>
          openRoute('/wallet-transfer-recovery', { intentId: idempotencyKey }),
        onFailed: explain,
      });
    },
  };
}
