/*
 * Draws the full-page notice for a timeline that failed to load. It keeps no state and starts no
 * request: the press goes straight to `onRetry`, so the caller decides what is loaded again. The
 * pressable is labelled with the retry text alone, while the failure message inside it is a polite
 * live region.
 */
import { Pressable } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

/** Stands for the whole list; a press anywhere on it tries again. */
export function TimelineFailure({ onRetry }: { onRetry: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <Pressable
      testID="ledger-timeline-retry"
      role="button"
      aria-label={t('common.retry')}
      onPress={onRetry}
      style={styles.page}
    >
      <AppText aria-live="polite" preset="callout" style={styles.message}>
        {t('ledger.timelineLoadFailed')}
      </AppText>
      <AppText preset="callout" style={styles.retry}>
        {t('common.retry')}
      </AppText>
    </Pressable>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  page: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.sm,
    padding: spacing._4xl,
  },
  message: { textAlign: 'center', color: colors.textMuted },
  retry: { fontWeight: '600', color: colors.accentText },
}));
