import { useState } from 'react';
import { TextInput, type TextInputProps } from 'react-native';

import { useFitFontSize } from './useFitFontSize';
import { detailStyles } from './listStyles';
import { themedStyles, useTheme } from './theme';

type AmountFieldProps = Omit<TextInputProps, 'style' | 'onLayout'> & {
  value: string;
  onChangeText: (amount: string) => void;
  /** Names the field to screen readers, too. */
  placeholder: string;
};

/** The large amount of a payment. Most screens read what is typed with `readTypedAmount`. */
export function AmountField(props: AmountFieldProps) {
  const styles = useStyles();
  const { colors, typography } = useTheme();
  const fitFontSize = useFitFontSize();
  const [width, setWidth] = useState(Infinity);
  const { value, placeholder } = props;
  return (
    <TextInput
      aria-label={placeholder}
      inputMode="decimal"
      enterKeyHint="done"
      placeholderTextColor={colors.textTertiary}
      {...props}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      style={[
        styles.amount,
        // No platform shrinks a field's text to its width, and half an amount would be another one. Its
        // digits, each as wide as the others, need more room than those of a text.
        value === ''
          ? [
              styles.empty,
              { fontSize: fitFontSize(placeholder, width, typography.title3.fontSize) },
            ]
          : { fontSize: fitFontSize(value, 0.92 * width, styles.amount.fontSize) },
      ]}
    />
  );
}

const useStyles = themedStyles((theme) => ({
  amount: { ...detailStyles(theme).amountInput, width: '100%' },
  empty: { fontFamily: 'Inter_400Regular' },
}));
