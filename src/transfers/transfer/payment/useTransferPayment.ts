import { useState } from 'react';
import { Keyboard } from 'react-native';

import { useTranslation } from '@/i18n';
import { useSettled } from '@/loading/useSettled';
import { replaceRoute } from '@/platform/navigation';

import type { TransferCard } from '../../form/transferCard';
import { useWalletPayment } from '../../form/useWalletPayment';
import type { WalletTransferDraft } from '../../public/walletTransferIntents';
import { isWalletOf } from '../rules/chatFriend';
import { draftTransfer } from '../rules/draftTransfer';
import { findFault } from '../rules/judgeTransfer';
import type { TransferForm } from '../useTransferForm';
import { chatPaymentFault, type Feedback, walletPaymentFault } from './paymentFault';
import { useChatTransfer } from './useChatTransfer';
import { useMerchantPayment } from './useMerchantPayment';

/** What the person is asked to confirm. Payments in a chat are drafted when they have. */
type Submitted = { formKey: string; card: TransferCard; draft: WalletTransferDraft | null };

/** Lets the keyboard go first. */
const SHEET_DELAY_MS = 100;

/** From the press on the button to the payment: the last look at it, and the way that it takes. */
export function useTransferPayment(form: TransferForm, isOpen: () => boolean) {
  const { t } = useTranslation();
  const [feedback, setFeedback] = useState<Feedback | null>(null);
  const [submitted, setSubmitted] = useState<Submitted | null>(null);
  // Nobody confirms what the form no longer says.
  if (submitted && submitted.formKey !== form.key) setSubmitted(null);
  const isSheetDue = useSettled(submitted, SHEET_DELAY_MS) === submitted;

  const walletPayment = useWalletPayment();
  const chatTransfer = useChatTransfer();
  const merchantPayment = useMerchantPayment(isOpen);
  const isBusy = [walletPayment, chatTransfer, merchantPayment].some((way) => way.isBusy);

  const { wallet, recipient, merchant, lookup, route } = form;
  const { session } = wallet;

  function submit() {
    if (isBusy || !session || lookup.phase !== 'found') return;
    Keyboard.dismiss();
    const fault = findFault(form);
    if (fault) {
      return setFeedback({ title: t(fault.title), message: t(fault.message, fault.values) });
    }
    try {
      const draft = route.chat ? null : draftTransfer(form, session.walletAddress);
      if (!form.card || (!route.chat && !draft)) return;
      form.completeAmount();
      setSubmitted({ formKey: form.key, card: form.card, draft });
    } catch {
      // The parts don't fit each other, as in a link for another Token.
      const [title, message] = [t('walletTransfer.failed'), t('walletTransfer.invalidRequest')];
      setFeedback({ title, message });
    }
  }

  function confirm() {
    if (!submitted || isBusy) return;
    setSubmitted(null);
    setFeedback(null);
    const { card, draft } = submitted;
    if (draft) payFromWallet(draft, card);
    else if (merchant) payMerchant(card);
    else payFriend(card);
  }

  const payFromWallet = (draft: WalletTransferDraft, card: TransferCard) =>
    walletPayment.pay({
      draft,
      tokenName: card.name,
      onStored: ({ idempotencyKey }) =>
        replaceRoute('/wallet-transfer-recovery', { intentId: idempotencyKey }),
      onFailed: (error) => setFeedback(walletPaymentFault(t, error)),
    });

  function explainChatFault(error: unknown) {
    console.error('Failed to submit transfer:', error);
    setFeedback(chatPaymentFault(t, error));
  }

  function refuseRecipient() {
    const [title, message] = [t('scan.payFailed'), t('directTransfer.recipientMismatch')];
    setFeedback({ title, message });
  }

  function payFriend(card: TransferCard) {
    const { roomId = '', peerUserId = '', title, isGift } = route.chat ?? {};
    const friend = { userId: peerUserId, walletAddress: recipient };
    if (!isWalletOf(lookup.info?.owner, friend)) return refuseRecipient();
    chatTransfer.pay({
      session,
      draft: {
        recipientId: peerUserId,
        roomId,
        tokenAddress: card.contractAddress,
        amount: form.amount,
        kind: isGift ? 'GIFT' : 'TRANSFER',
        note: isGift ? undefined : form.note,
      },
      onPaid({ messageState }) {
        if (messageState === 'SENT') return replaceRoute('/chatx', { roomId, title });
        const message = t('directTransfer.messagePending');
        setFeedback({ title: t('directTransfer.submittedTitle'), message });
      },
      onAccountChanged() {
        void wallet.reload();
        setFeedback({ title: t('scan.payFailed'), message: t('directTransfer.accountChanged') });
      },
      onFailed: explainChatFault,
    });
  }

  function payMerchant(card: TransferCard) {
    const { peerUserId, isGift } = route.chat ?? {};
    if (isGift || !peerUserId) return refuseRecipient();
    if (!session || !merchant || card.merchantId !== merchant.id) {
      return setFeedback({ title: t('scan.payFailed'), message: t('scan.tokenMismatch') });
    }
    merchantPayment.pay({
      session,
      order: {
        merchantId: merchant.id,
        tokenAddress: card.contractAddress,
        amount: form.amount,
        targetWalletAddress: recipient,
        contextId: card.contextId,
      },
      symbol: card.symbol,
      onUnproven: (reason) => setFeedback({ title: t('scan.payFailed'), message: t(reason) }),
      onFailed: explainChatFault,
    });
  }

  return {
    isBusy,
    feedback,
    setFeedback,
    submit,
    sheet: {
      visible: submitted !== null && isSheetDue,
      draft: submitted?.draft,
      onConfirm: confirm,
      onCancel: () => setSubmitted(null),
    },
    walletPayment,
    chatTransfer,
    merchantPayment,
  };
}

export type TransferPayment = ReturnType<typeof useTransferPayment>;
