/*
 * Centres one fixed message in the space it is given, and offers no retry, so it suits only cases
 * where another try is not on offer.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

/** In place of a post that is gone, or that was never there. */
export function PostUnavailable() {
  const { t } = useTranslation();
  const styles = useStyles();
  // The alert role lets a screen reader announce the message, which can replace a spinner without
  // any touch.
  return (
    <View style={styles.page}>
      <AppText testID="shared-post-unavailable" role="alert" style={styles.message}>
        {t('ledger.postUnavailable')}
      </AppText>
    </View>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: spacing._4xl },
  message: { textAlign: 'center', color: colors.textMuted },
}));
