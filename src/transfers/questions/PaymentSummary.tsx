/*
 * Draws one payment as a box inside the question sheets: the amount as a headline, with an
 * optional label before it, then whatever the caller nests under it. The two smaller pieces are
 * meant as those children: a line of label and value, and an address that can be copied. They hold
 * no state and format nothing but labels, so amounts must arrive as display text.
 */
import type { PropsWithChildren } from 'react';
import { View } from 'react-native';

import { labelled } from '@/i18n/labelled';
import { AppText } from '@/ui/AppText';
import CopyableValue from '@/ui/CopyableValue';
import { themedStyles } from '@/ui/theme';

type Props = PropsWithChildren<{
  /**
   * Already formatted for display, not a number of cents.
   */
  amount: string;
  /** Stands before the amount. */
  label?: string;
  testID?: string;
  amountTestID?: string;
}>;

/** One payment in a question about it. */
export function PaymentSummary({ amount, label, testID, amountTestID, children }: Props) {
  const styles = useStyles();
  return (
    <View testID={testID} style={styles.box}>
      <AppText testID={amountTestID} preset="headline" style={styles.amount}>
        {label ? labelled(label, amount) : amount}
      </AppText>
      {children}
    </View>
  );
}

type FactProps = { label: string; value: string };

export function PaymentFact({ label, value }: FactProps) {
  const styles = useStyles();
  return (
    <AppText preset="footnote">
      <AppText preset="footnote" style={styles.label}>
        {labelled(label, '')}
      </AppText>
      {value}
    </AppText>
  );
}

/** An address, which can be copied. */
export function PaymentAddress({ label, value, testID }: FactProps & { testID: string }) {
  // The label is passed twice: as the visible caption and to the copyable value itself.
  const styles = useStyles();
  return (
    <View>
      <AppText preset="caption" style={styles.label}>
        {label}
      </AppText>
      <CopyableValue testID={testID} value={value} label={label} textStyle={styles.address} />
    </View>
  );
}

const useStyles = themedStyles(({ colors, radius, spacing, typography }) => ({
  box: {
    padding: spacing.md,
    gap: spacing.xs,
    borderRadius: radius.md,
    backgroundColor: colors.surfaceMuted,
  },
  amount: { fontVariant: ['tabular-nums'] },
  label: { color: colors.textMuted },
  address: typography.footnote,
}));
