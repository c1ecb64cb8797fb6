import type { ReactNode } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import type { useMovingHeader } from './useMovingHeader';
import { WalletActions } from './WalletActions';

type Props = ReturnType<typeof useMovingHeader>['header'] & { children: ReactNode };

/** The actions slide under the bar above while a list is scrolled; the page tabs stay in sight. */
export function MovingHeader({
  scrollOffset,
  actionsHeight,
  actionsHidden,
  setActionsHeight,
  setTabsHeight,
  children,
}: Props) {
  const translateY = scrollOffset.interpolate({
    inputRange: [0, Math.max(1, actionsHeight)],
    outputRange: [0, -actionsHeight],
    extrapolate: 'clamp',
  });
  return (
    <Animated.View
      testID="wallet-moving-header"
      style={[styles.header, { transform: [{ translateY }] }]}
    >
      <View
        testID="wallet-scroll-actions"
        aria-hidden={actionsHidden}
        {...(actionsHidden && { inert: true })} // the Tab key would still find them
        onLayout={({ nativeEvent }) => setActionsHeight(nativeEvent.layout.height)}
        style={actionsHidden && styles.hidden}
      >
        <WalletActions />
      </View>
      <View onLayout={({ nativeEvent }) => setTabsHeight(nativeEvent.layout.height)}>
        {children}
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  // Stands before the lists for those who hear or tab through the page, and lies on them.
  header: { position: 'absolute', zIndex: 1, top: 0, left: 0, right: 0, pointerEvents: 'box-none' },
  hidden: { opacity: 0, pointerEvents: 'none' },
});
