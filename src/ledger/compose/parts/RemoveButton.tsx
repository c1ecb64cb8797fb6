/*
 * Draws a small round ✕ inside a larger touch target and leaves the removing to the caller's
 * onPress.
 */
import { Pressable, type PressableProps, View } from 'react-native';

import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';
import { touchTargetFrame } from '@/ui/touchTarget';

/**
 * The label is required because the ✕ alone doesn't say what is removed. Children and style are
 * left out, as the button sets both itself.
 */
type Props = Omit<PressableProps, 'children' | 'style'> & {
  'aria-label': string;
  /**
   * Finds the visible badge in tests, apart from the larger target around it.
   */
  badgeTestID?: string;
};

/** Takes something out of the draft. */
export function RemoveButton({ badgeTestID, ...rest }: Props) {
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      {...rest}
      style={({ pressed }) => [styles.target, pressed && styles.pressed]}
    >
      <View testID={badgeTestID} style={[styles.badge, rest.disabled && styles.faint]}>
        <AppText style={styles.mark}>✕</AppText>
      </View>
    </Pressable>
  );
}

/**
 * A radius of 11 is half of 22 and makes the badge a circle. Its colours are fixed and not from
 * the theme, so it stands out on pictures of any brightness.
 */
const useStyles = themedStyles(() => ({
  target: { ...touchTargetFrame(), alignItems: 'center', justifyContent: 'center' },
  badge: {
    width: 22,
    height: 22,
    borderRadius: 11,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0,0,0,0.6)',
  },
  mark: { fontSize: 12, lineHeight: 16, color: '#fff' },
  pressed: { opacity: 0.6 },
  faint: { opacity: 0.4 },
}));
