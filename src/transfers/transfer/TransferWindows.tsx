/*
 * Mounts every window of the transfer page and decides which of them is visible. Cards, scanner
 * and contacts follow openWindow, while the sheets for confirming, deciding and entering a PIN
 * follow the state of the payment. A scanned code comes back through `take`, which either opens
 * another flow or fills in the recipient.
 */
import { decodeQrContent } from '@tavrin/shared-domain';

import { useTranslation } from '@/i18n';
import { AuthorizationPinModal } from '@/payments/public/AuthorizationPinModal';
import { PaymentConfirmSheet } from '@/payments/public/PaymentConfirmSheet';
import { PinInputModal } from '@/payments/public/PinInputModal';

import { openMerchantPayment, openTransferRequest } from '../form/openScannedPayment';
import { ScannerWindow } from '../form/ScannerPage';
import { UnresolvedIntentSheet } from '../questions/UnresolvedIntentSheet';
import { WalletTransferDecisionSheet } from '../questions/WalletTransferDecisionSheet';
import { CardPicker } from './cards/CardPicker';
import type { TransferPayment } from './payment/useTransferPayment';
import { ContactPicker } from './recipient/ContactPicker';
import { useRecipientName } from './recipient/TransferRecipient';
import {
  balanceAfterTransfer,
  formKeyOf,
  isCounted,
  isFriendTransfer,
} from './rules/describeTransfer';
import { usePayerName } from './source/SourceWalletRow';
import { SourceWalletPicker } from './source/SourceWalletPicker';
import type { useSourceWallet } from './source/useSourceWallet';
import type { TransferForm } from './useTransferForm';

/** The contacts close as soon as the form changes under them. */
export type OpenWindow = 'cards' | 'scanner' | { contactsFor: string };

type Props = {
  form: TransferForm;
  payment: TransferPayment;
  openWindow: OpenWindow | null;
  /**
   * The source wallet picker gets all its props from here, which is why openWindow has no value
   * for it.
   */
  sourcePicker: ReturnType<typeof useSourceWallet>['picker'];
  onClose: () => void;
};

/** Everything that lies over the form. */
export function TransferWindows({ form, payment, openWindow, sourcePicker, onClose }: Props) {
  const { t } = useTranslation();
  const payerName = usePayerName(form);
  const recipientName = useRecipientName(form);
  // Each of the three ways to pay brings its own decision sheet. They are mounted together in a
  // fixed order, so the index can serve as their key.
  const { sheet, walletPayment, chatTransfer, merchantPayment } = payment;
  // The confirm sheet prefers the addresses in the draft, since those are what gets paid. The
  // session's wallet and the form's recipient stand in only while the draft has none.
  const { card, wallet, recipient } = form;

  function take(scanned: string) {
    // Closed before decoding, so the scanner goes away for a bad code too and the fault can be
    // seen on the page.
    onClose();
    const code = decodeQrContent(scanned);
    // Requests and merchant codes open a flow of their own and return here, leaving this form's
    // recipient untouched.
    if (code.kind === 'erc681') return openTransferRequest(code);
    if (code.kind === 'tavrin' && code.type === 'merchant_receive') {
      return openMerchantPayment(code.payload);
    }
    const isPersonal = code.kind === 'tavrin' && code.type === 'user_receive';
    // Comes out false for a code of neither kind, because isPersonal is then false. The check
    // below treats that like a missing or empty address.
    const address =
      code.kind === 'evm_address' ? code.address : isPersonal && code.payload.walletAddress;
    // Leaves before setRecipient, so a bad scan doesn't wipe the recipient already entered.
    if (!address) return payment.showFault('scan.invalidQRFormat', t('send.invalidAddress'));
    // The old feedback goes along with the old recipient, as it does when the address is typed.
    payment.clearFeedback();
    form.setRecipient(address);
  }

  return (
    <>
      <ScannerWindow visible={openWindow === 'scanner'} onClose={onClose} onScanned={take} />
      <CardPicker visible={openWindow === 'cards'} form={form} onClose={onClose} />
      <SourceWalletPicker {...sourcePicker} />
      <ContactPicker
        visible={typeof openWindow === 'object' && openWindow?.contactsFor === formKeyOf(form)}
        {...{ form, payment, onClose }}
      />
      {[walletPayment, chatTransfer, merchantPayment].map(({ decisionSheet }, way) => (
        <WalletTransferDecisionSheet key={way} {...decisionSheet} />
      ))}
      <PaymentConfirmSheet
        mode={isFriendTransfer(form) ? 'transfer' : 'payment'}
        quantity={isCounted(form)}
        visible={sheet.visible}
        amount={form.amount}
        symbol={card?.symbol ?? ''}
        cardName={card?.name ?? ''}
        merchantName={card?.merchantName ?? ''}
        balanceAfter={balanceAfterTransfer(form)}
        payerName={payerName}
        sourceAddress={sheet.draft?.sourceAddress ?? wallet.session?.walletAddress}
        recipientName={recipientName}
        recipientAddress={sheet.draft?.targetAddress ?? recipient}
        onConfirm={sheet.onConfirm}
        onCancel={sheet.onCancel}
      />
      <PinInputModal {...merchantPayment.pinModal} testID="merchant-payment-pin-hidden-input" />
      <AuthorizationPinModal authorization={walletPayment.authorization} />
      <AuthorizationPinModal authorization={chatTransfer.authorization} />
      <UnresolvedIntentSheet {...chatTransfer.unresolvedSheet} />
    </>
  );
}
