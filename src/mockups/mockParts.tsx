/*
 * Holds the building blocks that the mock-up pages share: two cards, a row of label and value, a
 * button and a large amount. They keep no state and draw what their props say. Both cards start
 * from the same `card` style and differ in who gives the colour.
 */
import type { PropsWithChildren } from 'react';
import { type StyleProp, TouchableOpacity, View, type ViewStyle } from 'react-native';

import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

type CardProps = PropsWithChildren<{ testID?: string; style?: StyleProp<ViewStyle> }>;

/**
 * The caller's style comes last in the array, so it can replace the border, the background or the
 * gap.
 */
export function MutedCard({ testID, style, children }: CardProps) {
  const styles = useStyles();
  return (
    <View testID={testID} style={[styles.card, styles.muted, style]}>
      {children}
    </View>
  );
}

/** A card in a colour of its own, which `style` gives. */
export function ColoredCard({ testID, style, children }: CardProps) {
  const styles = useStyles();
  return (
    <View testID={testID} style={[styles.card, style]}>
      {children}
    </View>
  );
}

type RowProps = {
  label: string;
  value: string;
  /** Label and value take half of the width each. */
  isHalved?: boolean;
};

/**
 * Without `isHalved` the label keeps its natural width and a long value shrinks and wraps. With it
 * both get `flex: 1`, so the values of several rows start at the same place. When it is false the
 * array holds `false`, which React Native ignores.
 */
export function LabelValueRow({ label, value, isHalved = false }: RowProps) {
  const styles = useStyles();
  return (
    <View style={styles.row}>
      <AppText preset="subhead" style={[styles.label, isHalved && styles.half]}>
        {label}
      </AppText>
      <AppText preset="subhead" style={[styles.value, isHalved && styles.half]}>
        {value}
      </AppText>
    </View>
  );
}

/**
 * `fill` and `ink` are both required, since the button has no colours of its own to fall back on.
 */
type ButtonProps = { testID?: string; label: string; fill: string; ink: string };

/** Dims under the finger, and does nothing. */
export function MockButton({ testID, label, fill, ink }: ButtonProps) {
  const styles = useStyles();
  return (
    <TouchableOpacity
      testID={testID}
      role="button"
      activeOpacity={0.9}
      style={[styles.button, { backgroundColor: fill }]}
    >
      <AppText preset="headline" style={{ color: ink }}>
        {label}
      </AppText>
    </TouchableOpacity>
  );
}

/**
 * No preset is passed, so the `amount` style brings the size, line height and font family itself.
 */
export function BigAmount({ text, color }: { text: string; color: string }) {
  const styles = useStyles();
  return <AppText style={[styles.amount, { color }]}>{text}</AppText>;
}

/**
 * `minHeight` and not `height` lets a button grow when its label wraps. In `value`, `textAlign`
 * keeps the text at the right edge even when the value fills half of the row.
 */
const useStyles = themedStyles(({ colors, curve, radius, spacing, typography }) => ({
  card: {
    padding: spacing.lg,
    gap: spacing.sm,
    borderRadius: radius.xl,
    borderCurve: curve.continuous,
  },
  muted: { borderWidth: 1, borderColor: colors.border, backgroundColor: colors.surfaceMuted },
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: spacing.md },
  label: { color: colors.textMuted },
  value: { flexShrink: 1, textAlign: 'right', fontWeight: '600', color: colors.text },
  half: { flex: 1 },
  button: {
    minHeight: 48,
    alignItems: 'center',
    justifyContent: 'center',
    padding: spacing.md,
    borderRadius: radius.lg,
  },
  amount: {
    fontSize: 42,
    lineHeight: 48,
    fontWeight: '700',
    fontFamily: typography.largeTitle.fontFamily,
  },
}));
