/*
 * Shows a centred spinner with a short text in place of the timeline.
 */
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

export function TimelineLoading() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // The inset is added at the top only, so the centred content moves down by half of it: 48 of
  // padding shifts it by 24, to the middle of the area below the status bar.
  const { top } = useSafeAreaInsets();
  return (
    <View testID="ledger-timeline-loading" style={[styles.loading, { paddingTop: top }]}>
      <Spinner size="small" color={colors.accent} />
      <AppText preset="footnote" style={styles.copy}>
        {t('ledger.loadingTimelineCopy')}
      </AppText>
    </View>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  loading: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: spacing.md },
  copy: { color: colors.textMuted },
}));
