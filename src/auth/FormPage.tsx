/*
 * Centres a signed-out form on the screen, lets it scroll when it is too tall, and keeps it clear
 * of the keyboard and the screen's unsafe edges.
 */
import type { ReactNode, Ref } from 'react';
import { KeyboardAvoidingView, Platform, ScrollView, type ScrollViewProps } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { themedStyles } from '@/ui/theme';

type Props = Pick<ScrollViewProps, 'onScroll' | 'testID'> & {
  children: ReactNode;
  scrollRef?: Ref<ScrollView>;
};

/** The page of a signed-out form: in the middle while it fits, scrolling when it doesn't. */
export function FormPage({ children, scrollRef, ...rest }: Props) {
  const styles = useStyles();
  // The insets add to a fixed margin: a top inset of 47 gives 71 of padding.
  const { top, bottom } = useSafeAreaInsets();
  return (
    <KeyboardAvoidingView
      behavior={Platform.OS === 'ios' ? 'padding' : undefined}
      style={styles.page}
    >
      <ScrollView
        {...rest}
        ref={scrollRef}
        scrollEventThrottle={16}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[
          styles.content,
          { paddingTop: top + 24, paddingBottom: bottom + 24 },
        ]}
      >
        {children}
      </ScrollView>
    </KeyboardAvoidingView>
  );
}

/**
 * flexGrow stretches short content to the full height, without which justifyContent would have no
 * room to centre it in; taller content grows past that and scrolls.
 */
const useStyles = themedStyles(({ spacing }) => ({
  page: { flex: 1 },
  content: {
    flexGrow: 1,
    justifyContent: 'center',
    paddingHorizontal: spacing._2xl,
    gap: spacing.lg,
  },
}));
