/*
 * Joins the state of a payment to a merchant and lays out the page for it. Data runs one way
 * through the hooks: the address gives the payee, its merchant the held cards, the selected card
 * the amount entry, and these the judgement and the payment. The sections report edits back, and a
 * changed address or amount clears the feedback on show. The sheets and the PIN window stand
 * beside the page and are driven by the payment hook.
 */
import { type SetStateAction, useState } from 'react';

import { WHOLE_UNIT_ONLY_TOKEN_TYPES } from '@/tokens/wholeUnitTokens';
import { useTranslation } from '@/i18n';
import { AuthorizationPinModal } from '@/payments/public/AuthorizationPinModal';
import { PaymentAccountRow } from '@/payments/public/PaymentAccountRow';
import { PaymentConfirmSheet } from '@/payments/public/PaymentConfirmSheet';
import { openRoute } from '@/platform/navigation';

import { PaymentPage, PaymentSection } from '../form/PaymentPage';
import { useFeedback } from '../form/useFeedback';
import { WalletTransferDecisionSheet } from '../questions/WalletTransferDecisionSheet';
import { balanceAfter, judgeEntry } from './amountChecks';
import { PaymentAmount } from './PaymentAmount';
import { CardSection } from './CardSection';
import type { MerchantCode } from './checkPayment';
import { PayeeSection } from './PayeeSection';
import { useMerchantCards } from './useMerchantCards';
import { useMerchantPayment } from './useMerchantPayment';
import { usePayAmount } from './usePayAmount';
import { usePayee } from './usePayee';
import { usePayer } from './usePayer';

export function MerchantPaymentForm({ code }: { code: MerchantCode }) {
  const { t } = useTranslation();
  // The code gives only the first value; a later change of the prop would not reach this state.
  // SendConfirmScreen therefore puts the code into the key, so that another code mounts a fresh
  // form.
  const [recipient, setRecipient] = useState(code.walletAddress);
  const { feedback, showFault, clearFeedback } = useFeedback();
  // The field keeps the text as typed, while the lookup and the payment use it without blanks at
  // its ends.
  const address = recipient.trim();

  // A fault of the payer is shown ahead of any other feedback, and an empty payer address keeps
  // the pay action disabled.
  const payer = usePayer();
  const payee = usePayee(address);
  const { merchant } = payee;
  // The merchant's id is undefined until the payee lookup has found one.
  const held = useMerchantCards(merchant?.merchantId, code.tokenAddress);
  const { card } = held;
  const entry = usePayAmount(card, code.amount);
  const { amount } = entry;
  const isFixed = code.amount !== '';
  // Null and 0 must stay apart: null means that the card isn't paid for by the use, while 0 uses
  // makes judgeEntry call the entry not payable.
  const uses = entry.isUsageCard ? entry.payQuantity : null;
  // This is milder than checkPayment: an empty amount on a card without uses counts as payable
  // here, but checkPayment refuses it with 'scan.invalidAmount'.
  const judgement = judgeEntry(card, { amount, isFixed, uses });

  const payment = useMerchantPayment(
    { code, sourceAddress: payer.address, recipient: address, merchant, card, amount },
    { showFault, clearFeedback, reloadCards: held.retry },
  );
  const { isBusy } = payment;

  // Takes updater functions as well as texts, because a paste in PayeeSection has to see the
  // newest text when it arrives.
  const changeRecipient = (next: SetStateAction<string>) => {
    setRecipient(next);
    clearFeedback();
  };

  return (
    <>
      <PaymentPage
        title={t('send.merchantPayTitle')}
        feedbackTestID="consumer-send-confirm-feedback"
        feedback={payer.fault ?? feedback}
        link={{
          testID: 'wallet-transfer-activity',
          label: t('walletTransfer.activity'),
          onPress: () => openRoute('/wallet-transfer-recovery'),
        }}
        action={{
          testID: 'consumer-send-confirm-action',
          label: t(isBusy ? 'scan.paying' : 'send.submitPayment'),
          isBusy,
          disabled: payer.address === '' || !card || !judgement.isPayable,
          onPress: payment.handlePay,
        }}
      >
        <CardSection
          held={held}
          payeePhase={payee.phase}
          disabled={isBusy || code.tokenAddress !== ''}
        />
        <PaymentAmount
          card={card}
          entry={entry}
          judgement={judgement}
          disabled={isBusy || isFixed}
          onEdit={clearFeedback}
        />
        <PaymentSection label={t('send.fromAccount')}>
          <PaymentAccountRow
            testID="consumer-send-confirm-source-account"
            name={payer.name}
            imageUrl={payer.avatarUrl}
            address={payer.address}
          />
        </PaymentSection>
        <PayeeSection
          recipient={recipient}
          payee={payee}
          onChange={changeRecipient}
          showFault={showFault}
          isBusy={isBusy}
          autoFocus={code.walletAddress === ''}
        />
      </PaymentPage>
      <PaymentConfirmSheet
        visible={payment.isAsking}
        quantity={card !== null && WHOLE_UNIT_ONLY_TOKEN_TYPES.has(card.type)}
        amount={amount}
        symbol={card?.symbol ?? ''}
        cardName={card?.name ?? ''}
        merchantName={card?.merchantName ?? ''}
        balanceAfter={balanceAfter(card, amount)}
        payerName={payer.name}
        sourceAddress={payer.address}
        recipientName={merchant?.merchantName}
        recipientAddress={address}
        onConfirm={payment.handleConfirmed}
        onCancel={payment.cancel}
      />
      <WalletTransferDecisionSheet {...payment.decisionSheet} />
      <AuthorizationPinModal authorization={payment.authorization} />
    </>
  );
}
