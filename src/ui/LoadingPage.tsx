import { StyleSheet, View } from 'react-native';

import { Spinner } from './Spinner';
import { useTheme } from './theme';

/** Stands in for a screen that has nothing to show yet. */
export function LoadingPage({ testID }: { testID?: string }) {
  const { colors } = useTheme();
  return (
    <View testID={testID} style={[styles.page, { backgroundColor: colors.bg }]}>
      <Spinner size="large" color={colors.accent} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
