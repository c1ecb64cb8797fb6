/*
 * Draws a centred headline with a muted text below it, each left out when its prop isn't given.
 */
import { View } from 'react-native';

import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

/** Stands in a list that has no rows. */
export function NothingHere({ title, text }: { title?: string; text?: string }) {
  const styles = useStyles();
  return (
    <View style={styles.place}>
      {title && (
        <AppText preset="headline" style={styles.centred}>
          {title}
        </AppText>
      )}
      {text && (
        <AppText preset="callout" style={[styles.centred, styles.text]}>
          {text}
        </AppText>
      )}
    </View>
  );
}

/**
 * The gap only comes between two texts, so a title or text that stands alone gets no extra space.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  place: { alignItems: 'center', gap: spacing.sm, padding: spacing._4xl },
  centred: { textAlign: 'center' },
  text: { color: colors.textMuted },
}));
