/*
 * Puts the amount section of the transfer page together: it derives wording, faults and balance
 * text from the form and passes them to the shared AmountPanel. Edits go the other way, into the
 * form first and then to onEdit. Everything shown is computed again on each render, so there is no
 * local state to keep in step.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { readTypedAmount } from '@/i18n/amounts';

import { AmountPanel } from '../form/AmountPanel';
import { PaymentNote, PaymentSection } from '../form/PaymentPage';
import { isCounted, isFriendTransfer } from './rules/describeTransfer';
import { isAboveBalance, findAmountIssue, isWrongAmount } from './rules/judgeTransfer';
import { useSectionTop } from './useFieldReveal';
import type { TransferForm } from './useTransferForm';

type Props = {
  form: TransferForm;
  isBusy: boolean;
  onEdit: () => void;
  /**
   * Gets the top of the section as a number, asked for at the moment of focus rather than at
   * render.
   */
  onFocus: (top: number) => void;
};

/**
 * Each pair is read by position, the label first and the placeholder second. `as const` keeps them
 * as pairs of literal keys, which destructuring and `t` rely on.
 */
const texts = {
  transfer: {
    amount: ['send.transferAmount', 'send.enterTransferAmount'],
    quantity: ['send.transferQuantity', 'send.enterTransferQuantity'],
  },
  payment: {
    amount: ['send.paymentAmount', 'send.enterAmount'],
    quantity: ['send.paymentQuantity', 'send.enterPaymentQuantity'],
  },
} as const;

export function TransferAmount({ form, isBusy, onEdit, onFocus }: Props) {
  const { t } = useTranslation();
  const { getTop, onLayout } = useSectionTop();
  const { card, route, quantity } = form;
  const issue = findAmountIssue(form);
  const isTooMuch = isAboveBalance(form);
  const wording = texts[isFriendTransfer(form) ? 'transfer' : 'payment'];
  // A requested amount is fixed, so even a usage card then gets the plain field, and the input is
  // disabled.
  const countsUses = quantity.isUsageCard && !route.request;
  // A payment with a usage card and no request takes payment.quantity: label send.paymentQuantity,
  // placeholder send.enterPaymentQuantity. The same card with a request falls back to the amount
  // texts unless isCounted holds.
  const [label, placeholder] = wording[isCounted(form) || countsUses ? 'quantity' : 'amount'];

  function heldText() {
    if (!card) return '';
    const { usageRemaining: count } = quantity;
    // Tested against null and not for truth, so that 0 remaining uses are still shown as a count.
    // A null count falls through to the balance.
    if (countsUses && count !== null) return t('card.remainingUsesShort', { count });
    // Empty parts are filtered out before joining, so a card without a merchant name shows its
    // balance with no trailing slash.
    const balance = t('send.availableBalance', { balance: card.balance });
    return [balance, card.merchantName].filter(Boolean).join(' / ');
  }

  return (
    <PaymentSection onLayout={onLayout} testID="consumer-transfer-amount-panel" label={t(label)}>
      <AmountPanel
        testID="consumer-transfer"
        isUsageCard={countsUses}
        amount={form.amount}
        placeholder={t(placeholder)}
        onChangeAmount={(typed) => {
          form.setAmount(readTypedAmount(typed));
          onEdit();
        }}
        quantity={quantity.payQuantity}
        usageRemaining={quantity.usageRemaining}
        onChangeQuantity={(count) => {
          // The stepper writes a quantity and the field an amount; the form has a separate setter
          // for each.
          quantity.setPayQuantity(count);
          onEdit();
        }}
        disabled={isBusy || route.request !== undefined}
        onFocus={() => onFocus(getTop())}
        onBlur={form.completeAmount}
      >
        {isTooMuch && (
          <PaymentNote
            testID="consumer-transfer-insufficient-balance"
            isFault
            text={t('scan.insufficientBalance')}
          />
        )}
        {isWrongAmount(form) && <PaymentNote isFault text={t('scan.invalidAmount')} />}
        {issue && (
          <PaymentNote
            testID="consumer-transfer-integer-amount-required"
            isFault
            text={t(issue.message, issue.values)}
          />
        )}
        <View testID="consumer-transfer-amount-context">
          <PaymentNote text={heldText()} />
          {!isTooMuch && <PaymentNote text={t('send.amountHint')} />}
        </View>
      </AmountPanel>
    </PaymentSection>
  );
}
