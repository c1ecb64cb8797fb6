import type { ReactNode, Ref } from 'react';
import { KeyboardAvoidingView, ScrollView, type ScrollViewProps } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { themedStyles } from '../theme';

type Props = Pick<ScrollViewProps, 'onScroll' | 'testID'> & {
  children: ReactNode;
  scrollRef?: Ref<ScrollView>;
  /** For pages that begin with a way back, which must not move with the height of the rest. */
  startsAtTop?: boolean;
};

/** The page of a signed-out form: in the middle while it fits, scrolling when it doesn't. */
export function FormPage({ children, scrollRef, startsAtTop = false, ...rest }: Props) {
  const styles = useStyles();
  const { top, bottom } = useSafeAreaInsets();
  return (
    // Android draws the app under the keyboard, too, and leaves it to us to make room.
    <KeyboardAvoidingView behavior="padding" style={styles.page}>
      <ScrollView
        {...rest}
        ref={scrollRef}
        scrollEventThrottle={16}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[
          styles.content,
          startsAtTop && styles.fromTop,
          { paddingTop: top + 24, paddingBottom: bottom + 24 },
        ]}
      >
        {children}
      </ScrollView>
    </KeyboardAvoidingView>
  );
}

const useStyles = themedStyles(({ spacing }) => ({
  page: { flex: 1 },
  content: {
    flexGrow: 1,
    justifyContent: 'center',
    paddingHorizontal: spacing._2xl,
    gap: spacing.lg,
  },
  fromTop: { justifyContent: 'flex-start' },
}));
