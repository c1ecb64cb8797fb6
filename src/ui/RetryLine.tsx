import { Pressable } from 'react-native';

import { useTranslation } from '@/i18n';
import { failedLoadText } from '@/i18n/apiErrors';

import { AppText } from './AppText';
import { themedStyles } from './theme';
import { minTouchTarget } from './touchTarget';

type Props = {
  /** What the load threw. */
  error?: unknown;
  /** Replaces the words of the error. */
  message?: string;
  /** Replaces the whole line by words that ask for the tap themselves. */
  invitation?: string;
  onRetry: () => void;
  testID?: string;
};

/** One line beside a list that is there: newer or further items could not be loaded. */
export function RetryLine({ error, message, invitation, onRetry, testID }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const words = message ?? failedLoadText(t, error);
  return (
    <Pressable testID={testID} role="button" onPress={onRetry} style={styles.line}>
      <AppText aria-live="polite" preset="footnote" style={styles.message}>
        {!invitation && `${words} · `}
        <AppText style={styles.retry}>{invitation ?? t('common.retry')}</AppText>
      </AppText>
    </Pressable>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  line: {
    minHeight: minTouchTarget(),
    justifyContent: 'center',
    paddingHorizontal: spacing.xl,
    paddingVertical: spacing.sm,
  },
  message: { textAlign: 'center', color: colors.textMuted },
  retry: { fontWeight: '600', color: colors.accentText },
}));
