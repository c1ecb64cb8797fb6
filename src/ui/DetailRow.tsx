/*
 * Draws a label and its value in one row, or the value below the label when `useIsCrowded` says
 * so. Both texts share one preset, and the caller's styles come last, so they win.
 */
import { type StyleProp, type TextStyle, View } from 'react-native';

import { AppText } from './AppText';
import { themedStyles, type TypographyPreset } from './theme';
import { useIsCrowded } from './useIsCrowded';

type Props = {
  label: string;
  value: string;
  preset?: TypographyPreset;
  labelStyle?: StyleProp<TextStyle>;
  valueStyle?: StyleProp<TextStyle>;
};

/** A label and what there is to say, side by side while both have room for their words. */
export function DetailRow({ label, value, preset = 'subhead', labelStyle, valueStyle }: Props) {
  const styles = useStyles();
  const isCrowded = useIsCrowded();
  return (
    <View style={!isCrowded && styles.row}>
      <AppText preset={preset} style={[styles.label, !isCrowded && styles.left, labelStyle]}>
        {label}
      </AppText>
      <AppText preset={preset} style={[!isCrowded && styles.right, valueStyle]}>
        {value}
      </AppText>
    </View>
  );
}

/**
 * In a row 300 wide the label takes up to 180 and wraps beyond that. It doesn't shrink for the
 * value, which gets what is left after the gap.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: spacing.lg },
  label: { color: colors.textMuted },
  left: { flexShrink: 0, maxWidth: '60%' },
  right: { flex: 1, minWidth: 0, textAlign: 'right' },
}));
