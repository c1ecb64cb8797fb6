/*
 * Provides the scrolling frame of the mock-up pages, with the theme's background and room for the
 * safe areas.
 */
import type { PropsWithChildren } from 'react';
import { ScrollView, type StyleProp, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { themedStyles } from '@/ui/theme';

/**
 * `style` reaches the content container and not the scroll view; it comes last there, so it can
 * override the paddings.
 */
type Props = PropsWithChildren<{ testID: string; style?: StyleProp<ViewStyle> }>;

export function MockPage({ testID, style, children }: Props) {
  const styles = useStyles();
  // The 16 is added to the inset: with a top inset of 47 the content starts at 63, and with none
  // at 16.
  const { top, bottom } = useSafeAreaInsets();
  return (
    <ScrollView
      testID={testID}
      showsVerticalScrollIndicator={false}
      style={styles.page}
      contentContainerStyle={[
        styles.content,
        { paddingTop: top + 16, paddingBottom: bottom + 16 },
        style,
      ]}
    >
      {children}
    </ScrollView>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  page: { flex: 1, backgroundColor: colors.bg },
  content: { paddingHorizontal: spacing.lg, gap: spacing.lg },
}));
