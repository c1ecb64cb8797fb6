/*
 * Draws a centred headline above whatever children it is given, inside a card. The headline is a
 * polite live region, so a screen reader announces a changed title once it has finished speaking.
 */
import type { PropsWithChildren } from 'react';
import { View } from 'react-native';

import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

/** Says why there are no conversations. */
export function MessageCard({ title, children }: PropsWithChildren<{ title: string }>) {
  const styles = useStyles();
  return (
    <View style={styles.card}>
      <AppText aria-live="polite" preset="headline" style={styles.title}>
        {title}
      </AppText>
      {children}
    </View>
  );
}

const useStyles = themedStyles(({ card, spacing }) => ({
  card: { ...card, gap: spacing.md, margin: spacing.lg, padding: spacing._2xl },
  title: { textAlign: 'center' },
}));
