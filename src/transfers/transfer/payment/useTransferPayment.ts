import { useState } from 'react';
import { Keyboard } from 'react-native';

import { useTranslation } from '@/i18n';
import { useSettled } from '@/loading/useSettled';

import type { TransferCard } from '../../form/transferCard';
import { useFeedback } from '../../form/useFeedback';
import type { WalletTransferDraft } from '../../public/walletTransferIntents';
import { formKeyOf } from '../rules/describeTransfer';
import { draftTransfer } from '../rules/draftTransfer';
import { findFault } from '../rules/judgeTransfer';
import type { TransferForm } from '../useTransferForm';
import { usePaymentWays } from './usePaymentWays';

/** What the person is asked to confirm. */
type Submitted = { formKey: string; card: TransferCard; draft: WalletTransferDraft | null };

/** The keyboard gets out of the way first. */
const SHEET_DELAY_MS = 100;

/** From the press on the button to the payment: the checks, the last question, the payment itself. */
export function useTransferPayment(form: TransferForm, isOpen: () => boolean) {
  const { t } = useTranslation();
  const { showFault, ...feedback } = useFeedback();
  const { isBusy, pay, ...ways } = usePaymentWays(form, { showFault, isOpen });
  const [submitted, setSubmitted] = useState<Submitted | null>(null);
  const settled = useSettled(submitted, SHEET_DELAY_MS);

  // People confirm what they see: a question about anything else is dropped.
  const formKey = formKeyOf(form);
  if (submitted && submitted.formKey !== formKey) setSubmitted(null);

  function submit() {
    const { route, card, wallet, lookup } = form;
    if (isBusy || !wallet.session || lookup.phase === 'looking') return;
    Keyboard.dismiss();
    const fault = findFault(form);
    if (fault) return showFault(fault.title, t(fault.message, fault.values));
    try {
      const draft = route.chat ? null : draftTransfer(form, wallet.session.walletAddress);
      if (!card || (!route.chat && !draft)) return;
      form.completeAmount();
      setSubmitted({ formKey, card, draft });
    } catch {
      // The parts don't fit each other, as when somebody pays themselves.
      showFault('walletTransfer.failed', t('walletTransfer.invalidRequest'));
    }
  }

  function confirm() {
    if (!submitted || isBusy) return;
    setSubmitted(null);
    feedback.clearFeedback();
    pay(submitted.card, submitted.draft);
  }

  return {
    isBusy,
    ...feedback,
    showFault,
    submit,
    sheet: {
      visible: submitted !== null && submitted === settled,
      draft: submitted?.draft,
      onConfirm: confirm,
      onCancel: () => setSubmitted(null),
    },
    ...ways,
  };
}

export type TransferPayment = ReturnType<typeof useTransferPayment>;
