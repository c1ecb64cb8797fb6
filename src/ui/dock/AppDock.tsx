/*
 * Wraps the navigator's tab bar in an animated frame that is placed by the dock's own geometry and
 * driven by the shared `progress` value. Scrolling screens move that value through the provider;
 * this component reads it and asks for full size on a touch or a tab change. While the keyboard is
 * up the dock stays mounted, but is invisible, untouchable and hidden from screen readers.
 */
import { BottomTabBar, type BottomTabBarProps } from 'expo-router/js-tabs';
import { useEffect } from 'react';
import { Animated, StyleSheet } from 'react-native';

import { useAppViewport } from '../AppWindow';
import { DOCK_CONFIG, dockBottom, dockFrame } from './dockConfig';
import { useDockController } from './DockProvider';

/**
 * The frame has already taken the insets into account; passing them on would count them twice.
 */
const NO_INSETS = { top: 0, bottom: 0, left: 0, right: 0 };

/** The tab bar of the signed-in app, floating over the screens. */
export function AppDock(props: BottomTabBarProps) {
  const { insets, state } = props;
  const viewport = useAppViewport();
  const { progress, keyboardVisible, expand } = useDockController();
  useEffect(expand, [expand, state.index]);

  // Halfway, at a progress of 0.5, opacity is 0.9 and scale 0.95.
  const between = (full: number, compact: number) =>
    progress.interpolate({ inputRange: [0, 1], outputRange: [full, compact] });

  return (
    <Animated.View
      testID="consumer-shared-dock"
      aria-hidden={keyboardVisible}
      onTouchStart={expand}
      style={[
        styles.dock,
        dockFrame(viewport.width, insets),
        {
          bottom: dockBottom(insets.bottom),
          opacity: keyboardVisible ? 0 : between(1, DOCK_CONFIG.compactOpacity),
          transform: [{ scale: between(1, DOCK_CONFIG.compactScale) }],
          pointerEvents: keyboardVisible ? 'none' : 'box-none',
        },
      ]}
    >
      <BottomTabBar {...props} insets={NO_INSETS} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  dock: { position: 'absolute', height: DOCK_CONFIG.height },
});
