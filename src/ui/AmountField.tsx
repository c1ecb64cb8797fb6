import { TextInput, type TextInputProps } from 'react-native';

import { detailStyles } from './listStyles';
import { themedStyles, useTheme } from './theme';

export type AmountFieldProps = Omit<TextInputProps, 'style'> & {
  value: string;
  onChangeText: (amount: string) => void;
  /** Names the field to screen readers, too. */
  placeholder: string;
};

/** The large amount of a payment. Most screens read what is typed with `readTypedAmount`. */
export function AmountField(props: AmountFieldProps) {
  const styles = useStyles();
  const { colors } = useTheme();
  const { value } = props;
  return (
    <TextInput
      aria-label={props.placeholder}
      inputMode="decimal"
      enterKeyHint="done"
      placeholderTextColor={colors.textTertiary}
      {...props}
      style={[
        styles.amount,
        value === '' && styles.empty,
        // No platform shrinks a field's text to its width.
        value.length > 9 && { fontSize: Math.max(20, (52 * 9) / value.length) },
      ]}
    />
  );
}

const useStyles = themedStyles((theme) => ({
  amount: { ...detailStyles(theme).amountInput, width: '100%' },
  empty: { fontFamily: 'Inter_400Regular', fontSize: theme.typography.title3.fontSize },
}));
