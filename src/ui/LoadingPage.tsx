import { StyleSheet, View } from 'react-native';

import { AppText } from './AppText';
import { Spinner } from './Spinner';
import { useTheme } from './theme';

type Props = {
  /** Stands below the wheel, for whoever has come to answer a question. */
  text?: string;
  testID?: string;
};

/** Stands in for a screen that has nothing to show yet. */
export function LoadingPage({ text, testID }: Props) {
  const { colors, spacing } = useTheme();
  return (
    <View
      testID={testID}
      aria-busy={text !== undefined}
      style={[styles.page, { backgroundColor: colors.bg, gap: spacing.lg }]}
    >
      <Spinner aria-hidden={text !== undefined} size="large" color={colors.accent} />
      {text !== undefined && <AppText style={{ color: colors.textMuted }}>{text}</AppText>}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
