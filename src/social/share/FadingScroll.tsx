/*
 * Puts its children in a scroll view and lays a fade over the lower edge while at least a line of
 * them is still hidden. The measured heights tell whether there is anything to scroll, and the
 * scroll position tells whether the end has been reached.
 */
import { type PropsWithChildren, useId, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Defs, LinearGradient, Rect, Stop, Svg } from 'react-native-svg';

import { useTheme } from '@/ui/theme';

const FADE_HEIGHT = 40;
/** Nobody misses less than a line. */
const LINE_HEIGHT = 16;

/** Content that pales towards its lower edge while there is more below: a cut between two lines looks whole. */
export function FadingScroll({ children }: PropsWithChildren) {
  const { colors, spacing } = useTheme();
  // The rectangle finds its gradient by this id, so each instance needs its own.
  const fadeId = useId();
  // The two heights arrive in separate events, so each updates its own half and keeps the other.
  // Both start at 0, which means no fade before measuring.
  const [heights, setHeights] = useState({ window: 0, content: 0 });
  const [isAtEnd, setAtEnd] = useState(false);
  // With content of 500 in a window of 400, 100 is hidden and the fade shows; scrolled to 90, only
  // 10 is left, less than 16, and it goes.
  const hasMore = heights.content - heights.window >= LINE_HEIGHT && !isAtEnd;
  return (
    <View style={styles.window}>
      <ScrollView
        bounces={false}
        onLayout={({ nativeEvent: { layout } }) =>
          setHeights((known) => ({ ...known, window: layout.height }))
        }
        onContentSizeChange={(_, height) => setHeights((known) => ({ ...known, content: height }))}
        scrollEventThrottle={64}
        onScroll={({ nativeEvent: { contentOffset, contentSize, layoutMeasurement } }) =>
          setAtEnd(contentSize.height - layoutMeasurement.height - contentOffset.y < LINE_HEIGHT)
        }
        contentContainerStyle={{ paddingVertical: spacing.xs }}
      >
        {children}
      </ScrollView>
      {hasMore && (
        <Svg aria-hidden width="100%" height={FADE_HEIGHT} style={styles.fade}>
          <Defs>
            <LinearGradient id={fadeId} x1="0" y1="0" x2="0" y2="1">
              <Stop offset="0" stopColor={colors.surface} stopOpacity={0} />
              <Stop offset="1" stopColor={colors.surface} />
            </LinearGradient>
          </Defs>
          <Rect width="100%" height="100%" fill={`url(#${fadeId})`} />
        </Svg>
      )}
    </View>
  );
}

/**
 * `pointerEvents: 'none'` lets touches through the fade to the content below it.
 */
const styles = StyleSheet.create({
  window: { flexShrink: 1 },
  fade: { position: 'absolute', bottom: 0, pointerEvents: 'none' },
});
