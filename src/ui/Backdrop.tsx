import { Platform, Pressable, StyleSheet } from 'react-native';

type Props = {
  onPress?: () => void;
  /** Around a menu, which needs no dark. */
  isClear?: boolean;
  testID?: string;
};

/**
 * Darkens the screen around a dialog; a tap beside the dialog closes it. Stands after the dialog, which
 * needs a `zIndex`: browsers put the keyboard's focus on the first thing that can take it.
 */
export const Backdrop = ({ onPress, isClear, testID }: Props) => (
  <Pressable
    testID={testID}
    accessible={false}
    aria-hidden
    {...unfocusable}
    onPress={onPress}
    style={[styles.backdrop, !isClear && styles.dark]}
  />
);

// A browser's dialog looks for the focus among all that has a `tabIndex`, even of -1.
const unfocusable = Platform.select<object>({ web: { tabIndex: null }, default: { tabIndex: -1 } });

const styles = StyleSheet.create({
  backdrop: { position: 'absolute', inset: 0 },
  dark: { backgroundColor: 'rgba(0,0,0,0.45)' },
});
