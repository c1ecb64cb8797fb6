/*
 * Frames its children as a card with a heading and a hint, and leaves all state to them and their
 * parent.
 */
import type { PropsWithChildren } from 'react';
import { View } from 'react-native';

import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

type Props = PropsWithChildren<{ title: string; hint: string; testID?: string }>;

/** One subject of the form on its card. */
export function PurchaseSection({ title, hint, testID, children }: Props) {
  const styles = useStyles();
  // Title and hint share a View of their own, so the card's gap falls below the pair and not
  // between the two.
  return (
    <View testID={testID} style={styles.card}>
      <View>
        <AppText role="heading" preset="headline">
          {title}
        </AppText>
        <AppText preset="footnote" style={styles.hint}>
          {hint}
        </AppText>
      </View>
      {children}
    </View>
  );
}

const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  card: {
    padding: spacing.lg,
    gap: spacing.md,
    borderRadius: radius.xl,
    backgroundColor: colors.surface,
  },
  hint: { color: colors.textMuted },
}));
