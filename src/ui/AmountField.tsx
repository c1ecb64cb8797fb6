import { useState } from 'react';
import { TextInput, type TextInputProps } from 'react-native';

import { useFitFontSize } from './useFitFontSize';
import { detailStyles } from './listStyles';
import { themedStyles, useTheme } from './theme';

export type AmountFieldProps = Omit<TextInputProps, 'style' | 'onLayout'> & {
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
        // No platform shrinks a field's text to its width.
        value === '' && [
          styles.empty,
          { fontSize: fitFontSize(placeholder, width, typography.title3.fontSize) },
        ],
        value.length > 9 && { fontSize: Math.max(20, (52 * 9) / value.length) },
      ]}
    />
  );
}

const useStyles = themedStyles((theme) => ({
  amount: { ...detailStyles(theme).amountInput, width: '100%' },
  empty: { fontFamily: 'Inter_400Regular' },
}));
