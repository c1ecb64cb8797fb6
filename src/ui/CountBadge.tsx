/*
 * Draws a number on a filled pill that starts as a circle and widens with its text.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';

import { AppText } from './AppText';
import { themedStyles } from './theme';

/**
 * `size` is the height and the least width: 18 gives corners of 9. A count of 99 is shown as it
 * is, 100 as '99+'.
 */
type Props = { count: number; size?: number; testID: string; style?: StyleProp<ViewStyle> };

/** How many there are, and nothing when there are none. */
export function CountBadge({ count, size = 18, testID, style }: Props) {
  const styles = useStyles();
  // Comes after the hook, which has to run in every render, also when the count drops to zero.
  if (count <= 0) return null;
  return (
    <View
      testID={testID}
      style={[styles.badge, { minWidth: size, height: size, borderRadius: size / 2 }, style]}
    >
      <AppText preset="meta" maxFontSizeMultiplier={1.3} style={styles.count}>
        {count > 99 ? '99+' : count}
      </AppText>
    </View>
  );
}

const useStyles = themedStyles(({ colors }) => ({
  badge: {
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 4,
    backgroundColor: colors.danger,
  },
  count: { color: '#FFFFFF', fontWeight: '700' },
}));
