/*
 * Draws a card that is one large button: it shows the failure message and the retry label as a
 * single text, and a press anywhere on it calls onRetry. It keeps no state, so it stays on the
 * screen until its parent stops rendering it.
 */
import { Pressable } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { LIST_METRICS } from '@/ui/listStyles';
import { themedStyles } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

/** Says that what is shown may be old or missing, and tries again. */
export function LoadFeedback({ onRetry }: { onRetry: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <Pressable
      testID="consumer-wallet-feedback-card"
      role="button"
      onPress={onRetry}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
    >
      <AppText aria-live="polite" preset="footnote" style={styles.text}>
        {`${t('home.loadFailed')} ${t('common.retry')}`}
      </AppText>
    </Pressable>
  );
}

/**
 * minHeight rather than a fixed height lets the card grow when a translation or a larger font
 * needs several lines.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  card: {
    minHeight: minTouchTarget(),
    justifyContent: 'center',
    marginHorizontal: LIST_METRICS.horizontalPadding,
    marginVertical: spacing.sm,
    padding: spacing.md,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: colors.dangerBorder,
    backgroundColor: colors.dangerSoft,
  },
  pressed: { opacity: 0.7 },
  text: { color: colors.dangerText, textAlign: 'center' },
}));
