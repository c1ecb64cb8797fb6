import { Pressable, View } from 'react-native';

import { AppText } from './AppText';
import { themedStyles } from './theme';
import { minTouchTarget } from './touchTarget';

type Props = {
  /** Says what failed, and that a press tries again. */
  message: string;
  onRetry: () => void;
  testID?: string;
};

/** Stands in for a page that could not be loaded, with words of its own. */
export function PressToRetry({ message, onRetry, testID }: Props) {
  const styles = useStyles();
  return (
    <View style={styles.page}>
      <Pressable testID={testID} role="button" onPress={onRetry} style={styles.button}>
        <AppText aria-live="polite" style={styles.message}>
          {message}
        </AppText>
      </Pressable>
    </View>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: spacing._2xl },
  button: { minHeight: minTouchTarget(), minWidth: minTouchTarget(), justifyContent: 'center' },
  message: { textAlign: 'center', color: colors.accentText },
}));
