import { type PropsWithChildren, useRef, useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';

import type { PullToRefresh as Component, PullToRefreshProps } from './types';
import { useKnownPlace } from './useKnownPlace';
import { usePull } from './usePull';

export type { PullToRefreshProps } from './types';

/**
 * Pulled by finger, mouse wheel or trackpad. Keyboards and screen readers find a button before the
 * list; it stays out of sight until it has the focus.
 */
export const PullToRefresh: Component = ({
  isRefreshing,
  onRefresh,
  label,
  color,
  offset = 0,
  children,
}: PropsWithChildren<PullToRefreshProps>) => {
  const frame = useRef<View>(null);
  useKnownPlace(frame);
  const [isFocused, setIsFocused] = useState(false);
  const pull = usePull(frame, isRefreshing ? undefined : onRefresh);
  const visibility = isRefreshing || isFocused ? 1 : pull;

  return (
    <View ref={frame} style={styles.frame}>
      <Pressable
        role="button"
        aria-label={label}
        aria-busy={isRefreshing}
        // A disabled button would lose the focus without saying so, and stay in sight.
        onPress={isRefreshing ? undefined : onRefresh}
        onFocus={() => setIsFocused(true)}
        onBlur={() => setIsFocused(false)}
        style={[
          styles.button,
          { top: offset + 8, opacity: visibility },
          visibility === 0 && styles.letsTouchesThrough,
        ]}
      >
        {isRefreshing ? (
          <ActivityIndicator aria-hidden size="small" color={color} />
        ) : (
          <Text style={[styles.arrow, { color, transform: [{ rotate: `${pull * 270}deg` }] }]}>
            ↻
          </Text>
        )}
      </Pressable>
      {children}
    </View>
  );
};

const styles = StyleSheet.create({
  frame: { flexGrow: 1, flexShrink: 1 },
  button: {
    position: 'absolute',
    zIndex: 1,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    width: 40,
    height: 40,
    borderRadius: 20,
    backgroundColor: '#FFFFFF',
    boxShadow: '0 1px 6px rgba(0, 0, 0, 0.3)',
  },
  letsTouchesThrough: { pointerEvents: 'none' },
  arrow: { fontSize: 20, lineHeight: 24 },
});
