/*
 * Two building blocks for the recovery pages: a titled card that stacks whatever it is given below
 * a heading and a muted text, and a small rounded chip. Neither keeps state. Both draw on one
 * themed style sheet at the end, so a change to the spacing or the colours there reaches every
 * place that uses them.
 */
import type { PropsWithChildren } from 'react';
import { View } from 'react-native';

import AppIcon, { type AppIconName } from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { themedStyles, useTheme } from '@/ui/theme';

type CardProps = PropsWithChildren<{ title: string; text: string; testID?: string }>;

export function RecoveryCard({ title, text, testID, children }: CardProps) {
  const styles = useStyles();
  return (
    <View testID={testID} style={styles.card}>
      <AppText role="heading" preset="headline">
        {title}
      </AppText>
      <AppText preset="footnote" style={styles.muted}>
        {text}
      </AppText>
      {children}
    </View>
  );
}

type ChipProps = { icon: AppIconName; text: string; testID?: string };

/** A few words beside an icon. */
export function RecoveryChip({ icon, text, testID }: ChipProps) {
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <View testID={testID} style={styles.chip}>
      <AppIcon name={icon} size={16} color={colors.accentText} />
      <AppText preset="caption" style={styles.chipText}>
        {text}
      </AppText>
    </View>
  );
}

/**
 * `alignSelf` keeps a chip as wide as its words instead of stretching it across a column.
 * `maxWidth` and `flexShrink` belong together: a long text wraps inside the chip rather than
 * pushing past its parent.
 */
const useStyles = themedStyles(({ card, colors, radius, spacing }) => ({
  card: { ...card, padding: spacing.lg, gap: spacing.md },
  muted: { color: colors.textMuted },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    maxWidth: '100%',
    gap: 6,
    paddingHorizontal: spacing.md,
    paddingVertical: 6,
    borderRadius: radius.xl,
    backgroundColor: colors.accentSoft,
  },
  chipText: { flexShrink: 1, color: colors.accentText },
}));
