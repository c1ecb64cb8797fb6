import type { ReactNode } from 'react';
import { KeyboardAvoidingView, type StyleProp, View, type ViewStyle } from 'react-native';

import AdaptiveModal from './AdaptiveModal';
import { Backdrop } from './Backdrop';
import { themedStyles } from './theme';

type Props = {
  visible: boolean;
  /** What a screen reader calls the window. */
  label: string;
  /** The back key. */
  onClose?: () => void;
  /** A tap beside the card; without it, such taps do nothing. */
  onPressOutside?: () => void;
  testID?: string;
  backdropTestID?: string;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** A card in the middle of the darkened screen, above the keyboard. For plain questions there is `useDialog`. */
export function FloatingCard({
  visible,
  label,
  onClose,
  onPressOutside,
  testID,
  backdropTestID,
  style,
  children,
}: Props) {
  const styles = useStyles();
  return (
    <AdaptiveModal
      transparent
      animationType="fade"
      visible={visible}
      onRequestClose={onClose}
      aria-label={label}
    >
      <KeyboardAvoidingView behavior="padding" style={styles.screen}>
        <View testID={testID} accessibilityViewIsModal style={[styles.card, style]}>
          {children}
        </View>
        <Backdrop testID={backdropTestID} onPress={onPressOutside} />
      </KeyboardAvoidingView>
    </AdaptiveModal>
  );
}

const useStyles = themedStyles(({ colors, radius, shadow, spacing }) => ({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: spacing._2xl },
  card: {
    zIndex: 1,
    width: '100%',
    maxWidth: 480,
    flexShrink: 1,
    overflow: 'hidden',
    borderRadius: radius.xl,
    backgroundColor: colors.surface,
    ...shadow.float,
  },
}));
