/*
 * Draws the amount part of a transfer form: a stepper for usage cards, otherwise a text field,
 * with faults and the balance below. Both inputs write to the form first and then call onChange.
 * No amount is held here, so what the inputs show comes back through `form` on the next render.
 */
import { useRef } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { readTypedAmount } from '@/i18n/amounts';
import { AmountField } from '@/ui/AmountField';
import { AppText } from '@/ui/AppText';
import { detailStyles } from '@/ui/listStyles';
import { themedStyles } from '@/ui/theme';

import { AmountStepper } from '../form/AmountStepper';
import { BalanceLine } from './cards/TokenPanel';
import { exceedsBalance, findAmountIssue } from './rules/judgeTransfer';
import type { TransferForm } from './useTransferForm';

type Props = {
  form: TransferForm;
  isBusy: boolean;
  /** Called for each change. */
  onChange: () => void;
  /**
   * Receives the view of the whole panel, not the input, so that the caller can deal with the
   * faults and balance too. It is null when the view isn't mounted.
   */
  onFocus: (panel: View | null) => void;
};

export function AmountPanel({ form, isBusy, onChange, onFocus }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const panel = useRef<View>(null);
  // A request in the route takes the stepper away even from a usage card; the field then shows the
  // requested amount read-only.
  const { card, route, quantity } = form;
  // This and the balance check are independent, so both fault lines can stand at once. Too high an
  // amount also hides the hint below the balance.
  const issue = findAmountIssue(form);
  const isTooMuch = exceedsBalance(form);
  // Two questions pick one of four texts: a counted transfer to a friend gives
  // send.enterTransferQuantity, an uncounted payment gives send.enterAmount.
  const placeholder = form.isFriendTransfer
    ? t(form.isCounted ? 'send.enterTransferQuantity' : 'send.enterTransferAmount')
    : t(form.isCounted ? 'send.enterPaymentQuantity' : 'send.enterAmount');

  return (
    <View ref={panel} testID="consumer-transfer-amount-panel" style={styles.panel}>
      {quantity.isUsageCard && !route.request ? (
        <AmountStepper
          testID="consumer-transfer-amount-stepper"
          value={quantity.payQuantity}
          max={quantity.usageRemaining ?? undefined}
          disabled={!card || isBusy}
          onChange={(count) => {
            quantity.setPayQuantity(count);
            onChange();
          }}
        />
      ) : (
        <AmountField
          testID="consumer-transfer-amount-input"
          placeholder={placeholder}
          value={form.amount}
          readOnly={route.request !== undefined || isBusy}
          onChangeText={(typed) => {
            // The form gets what readTypedAmount makes of the text, and the field shows the form's
            // value rather than the raw typing.
            form.setAmount(readTypedAmount(typed));
            onChange();
          }}
          onFocus={() => onFocus(panel.current)}
          onBlur={form.completeAmount}
        />
      )}
      {isTooMuch && (
        <AppText
          testID="consumer-transfer-insufficient-balance"
          preset="footnote"
          aria-live="polite"
          style={styles.fault}
        >
          {t('scan.insufficientBalance')}
        </AppText>
      )}
      {issue && (
        <AppText
          testID="consumer-transfer-integer-amount-required"
          preset="footnote"
          aria-live="polite"
          style={styles.fault}
        >
          {t(issue.message, issue.values)}
        </AppText>
      )}
      {card && (
        <View testID="consumer-transfer-amount-context" style={styles.context}>
          <BalanceLine card={card} />
          {!isTooMuch && (
            <AppText preset="caption" style={styles.hint}>
              {t('send.amountHint')}
            </AppText>
          )}
        </View>
      )}
    </View>
  );
}

/**
 * Later properties win over the spread amountBlock, so these must stay below it.
 */
const useStyles = themedStyles((theme) => {
  const { colors, radius } = theme;
  return {
    panel: {
      ...detailStyles(theme).amountBlock,
      alignItems: 'center',
      borderRadius: radius.lg,
      backgroundColor: colors.surface,
    },
    fault: { fontWeight: '600', color: colors.dangerText, textAlign: 'center' },
    context: { alignItems: 'center', gap: 2 },
    hint: { color: colors.textMuted, textAlign: 'center' },
  };
});
