import type { PropsWithChildren } from 'react';
import { View } from 'react-native';

import { AmountField } from '@/ui/AmountField';
import { detailStyles } from '@/ui/listStyles';
import { themedStyles } from '@/ui/theme';

import { AmountStepper } from './AmountStepper';

type Props = PropsWithChildren<{
  /** The card is paid for by the use: its uses are counted, and make the amount. */
  isUsageCard: boolean;
  amount: string;
  placeholder: string;
  onChangeAmount: (typed: string) => void;
  quantity: number;
  usageRemaining: number | null;
  onChangeQuantity: (quantity: number) => void;
  disabled: boolean;
  /** Stands before "-amount-stepper" and "-amount-input". */
  testID: string;
  onFocus?: () => void;
  onBlur?: () => void;
}>;

/** How much is paid, and under it the notes that come as children. */
export function AmountPanel({
  isUsageCard,
  amount,
  placeholder,
  onChangeAmount,
  quantity,
  usageRemaining,
  onChangeQuantity,
  disabled,
  testID,
  onFocus,
  onBlur,
  children,
}: Props) {
  const styles = useStyles();
  return (
    <View style={styles.panel}>
      {isUsageCard ? (
        <View style={styles.stepper}>
          <AmountStepper
            testID={`${testID}-amount-stepper`}
            value={quantity}
            max={usageRemaining ?? undefined}
            onChange={onChangeQuantity}
            disabled={disabled}
          />
        </View>
      ) : (
        <AmountField
          testID={`${testID}-amount-input`}
          placeholder={placeholder}
          value={amount}
          onChangeText={onChangeAmount}
          onFocus={onFocus}
          onBlur={onBlur}
          editable={!disabled}
        />
      )}
      {children}
    </View>
  );
}

const useStyles = themedStyles((theme) => ({
  panel: { padding: theme.spacing.lg, gap: theme.spacing.sm },
  // As high as the field: which of them it is turns out with the card.
  stepper: { minHeight: detailStyles(theme).amountInput.minHeight, justifyContent: 'center' },
}));
