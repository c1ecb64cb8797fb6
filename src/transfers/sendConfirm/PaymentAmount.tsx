/*
 * Draws the amount of the payment, as a sum or as a quantity, with its faults below. It keeps no
 * state: the values live in entry and the faults in judgement, both handed down by the form. An
 * edit is stored in entry first and then reported through onEdit, with which the form clears its
 * old feedback.
 */
import { WHOLE_UNIT_ONLY_TOKEN_TYPES } from '@/tokens/wholeUnitTokens';
import { useTranslation } from '@/i18n';
import { readTypedAmount } from '@/i18n/amounts';

import { AmountPanel } from '../form/AmountPanel';
import { PaymentNote, PaymentSection } from '../form/PaymentPage';
import type { TransferCard } from '../form/transferCard';
import type { judgeEntry } from './amountChecks';
import type { usePayAmount } from './usePayAmount';

type Props = {
  card: TransferCard | null;
  entry: ReturnType<typeof usePayAmount>;
  judgement: ReturnType<typeof judgeEntry>;
  /** The merchant's code names the amount, or a payment is under way. */
  disabled: boolean;
  onEdit: () => void;
};

export function PaymentAmount({ card, entry, judgement, disabled, onEdit }: Props) {
  const { t } = useTranslation();
  // Several faults can show together. A fixed amount of 4 at a price of 3 per use leaves a
  // remainder, so both the multiple-of-price note and the usage mismatch appear.
  const { isOverBalance, isInvalid, issue, isUsageMismatch } = judgement;
  // Decides the wording only. Whole-unit cards are worded as quantities but still use the amount
  // field, as AmountPanel is told of usage cards alone.
  const isQuantity =
    entry.isUsageCard || (card !== null && WHOLE_UNIT_ONLY_TOKEN_TYPES.has(card.type));
  const { usageRemaining: count } = entry; // null but for a card that is paid for by the use
  // Gives way to the balance fault when the amount is too high, and is blank while no card is
  // selected.
  const limit = count === null ? t('send.amountHint') : t('card.remainingUsesShort', { count });
  return (
    <PaymentSection
      label={t(isQuantity ? 'send.paymentQuantity' : 'send.paymentAmount')}
      testID="consumer-send-confirm-amount-panel"
    >
      <AmountPanel
        testID="consumer-send-confirm"
        isUsageCard={entry.isUsageCard}
        amount={entry.amount}
        placeholder={t(isQuantity ? 'send.enterPaymentQuantity' : 'send.enterAmount')}
        onChangeAmount={(typed) => {
          // The typed text is stored only after readTypedAmount, so the checks work on its result
          // and not on the raw input.
          entry.setAmount(readTypedAmount(typed));
          onEdit();
        }}
        quantity={entry.payQuantity}
        usageRemaining={entry.usageRemaining}
        onChangeQuantity={(quantity) => {
          entry.setPayQuantity(quantity);
          onEdit();
        }}
        disabled={disabled}
      >
        {isOverBalance && (
          <PaymentNote
            testID="consumer-send-confirm-insufficient-balance"
            isFault
            text={t('scan.insufficientBalance')}
          />
        )}
        {isInvalid && <PaymentNote isFault text={t('scan.invalidAmount')} />}
        {issue && (
          <PaymentNote
            testID="consumer-send-confirm-integer-amount-required"
            isFault
            text={t(issue.message, issue.values)}
          />
        )}
        {isUsageMismatch && (
          <PaymentNote
            testID="consumer-send-confirm-usage-amount-mismatch"
            isFault
            text={t('send.usageAmountMismatch')}
          />
        )}
        {!isOverBalance && <PaymentNote text={card ? limit : ''} />}
      </AmountPanel>
    </PaymentSection>
  );
}
