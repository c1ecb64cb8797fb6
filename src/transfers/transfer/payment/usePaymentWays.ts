/*
 * Sends a confirmed payment down one of three ways: from the wallet, to a friend in a chat or to a
 * merchant in a chat. The draft decides first, then whether the form has a merchant. The chat ways
 * check that the recipient fits before they hand the payment on. Errors of all three come together
 * in one explanation, while each success has its own ending.
 */
import { useTranslation } from '@/i18n';
import { moneyFault, moneyTitles } from '@/payments/public/moneyFault';
import { replaceRoute } from '@/platform/navigation';

import type { TransferCard } from '../../form/transferCard';
import type { ShowFault } from '../../form/useFeedback';
import { useWalletPayment } from '../../form/useWalletPayment';
import type { WalletTransferDraft } from '../../public/walletTransferIntents';
import { isWalletOf } from '../rules/chatFriend';
import type { TransferForm } from '../useTransferForm';
import { useChatTransfer } from './useChatTransfer';
import { useMerchantOrder } from './useMerchantOrder';

type Options = { showFault: ShowFault; isOpen: () => boolean };

/** The three ways that a confirmed payment can take, and where each of them ends. */
export function usePaymentWays(form: TransferForm, { showFault, isOpen }: Options) {
  const { t } = useTranslation();
  const walletPayment = useWalletPayment();
  const chatTransfer = useChatTransfer();
  const merchantPayment = useMerchantOrder(isOpen);
  const { wallet, recipient, merchant, lookup, amount, route } = form;
  const { session } = wallet;

  function explain(error: unknown) {
    console.error('Failed to submit transfer:', error);
    const fault = moneyFault(t, error);
    // Without a fault to tell, the page stays as it is and the wallet isn't loaded again.
    if (!fault) return;
    showFault(fault.title, fault.message, fault.tone);
    void wallet.reload(); // it may hold less than the page shows
  }

  function payFromWallet(draft: WalletTransferDraft, card: TransferCard) {
    walletPayment.pay({
      draft,
      tokenName: card.name,
      onStored: ({ idempotencyKey }) =>
        replaceRoute('/wallet-transfer-recovery', { intentId: idempotencyKey }),
      onFailed: explain,
    });
  }

  function payFriend(card: TransferCard) {
    const { roomId = '', peerUserId = '', title, isGift } = route.chat ?? {};
    const friend = { userId: peerUserId, walletAddress: recipient };
    // The address must belong to the person in this chat. The check uses the owner that the form
    // has looked up, and a mismatch ends here, before the payment begins.
    if (!isWalletOf(lookup.info?.owner, friend)) {
      return showFault('scan.payFailed', t('directTransfer.recipientMismatch'));
    }
    chatTransfer.pay({
      session,
      draft: {
        recipientId: peerUserId,
        roomId,
        tokenAddress: card.contractAddress,
        amount,
        kind: isGift ? 'GIFT' : 'TRANSFER',
        note: isGift ? undefined : form.note,
      },
      onPaid({ messageState }) {
        // Just a message that was SENT leads back to the room. In any other state the payment is
        // accepted but the room doesn't show it yet, so the page stays, empties the amount that
        // was paid and says that the message is pending.
        if (messageState === 'SENT') return replaceRoute('/chatx', { roomId, title });
        form.clearAmount();
        void wallet.reload();
        showFault(moneyTitles.accepted, t('directTransfer.messagePending'), 'info');
      },
      onAccountChanged() {
        void wallet.reload();
        showFault('scan.payFailed', t('directTransfer.accountChanged'));
      },
      onFailed: explain,
    });
  }

  function payMerchant(card: TransferCard) {
    const { peerUserId, isGift } = route.chat ?? {};
    if (isGift || !peerUserId) {
      return showFault('scan.payFailed', t('directTransfer.recipientMismatch'));
    }
    // The token must be the merchant's own: a card of merchant 'a' can't pay merchant 'b'. The
    // test also makes sure that session and merchant exist for the order below.
    if (!session || !merchant || card.merchantId !== merchant.id) {
      return showFault('scan.payFailed', t('scan.tokenMismatch'));
    }
    merchantPayment.pay({
      session,
      order: {
        merchantId: merchant.id,
        tokenAddress: card.contractAddress,
        amount,
        targetWalletAddress: recipient,
        contextId: card.contextId,
      },
      symbol: card.symbol,
      // With 'unknown' an equal payment of before may have been made, so the tone is 'info' rather
      // than 'error'.
      onUnproven: (reason, failure) =>
        showFault(moneyTitles[failure], t(reason), failure === 'unknown' ? 'info' : 'error'),
      onFailed: explain,
    });
  }

  // One busy way makes all of them busy. useTransferPayment looks at this before it submits and
  // confirms, so a second payment can't start by another way meanwhile.
  return {
    isBusy: [walletPayment, chatTransfer, merchantPayment].some((way) => way.isBusy),
    /** Payments in a chat have no draft before they are confirmed. */
    pay(card: TransferCard, draft: WalletTransferDraft | null) {
      // A draft wins even if the form has a merchant, so this order matters.
      if (draft) payFromWallet(draft, card);
      else if (merchant) payMerchant(card);
      else payFriend(card);
    },
    walletPayment,
    chatTransfer,
    merchantPayment,
  };
}
