import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { useTranslation } from '@/i18n';

import { useTheme } from './theme';

/** Stands in for a screen that has nothing to show yet. */
export function LoadingPage({ testID }: { testID?: string }) {
  const { colors } = useTheme();
  const { t } = useTranslation();
  return (
    <View testID={testID} style={[styles.page, { backgroundColor: colors.bg }]}>
      <ActivityIndicator size="large" color={colors.accent} aria-label={t('common.loading')} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
