import type { ReactNode } from 'react';
import {
  ActivityIndicator,
  Pressable,
  type RefreshControlProps,
  StyleSheet,
  Text,
  View,
} from 'react-native';

import type { PullToRefresh, PullToRefreshProps } from './types';

export type { PullToRefresh, PullToRefreshProps } from './types';

/** A mouse can't pull, so a small button at the top of the list does the same. */
function RefreshButton({
  isRefreshing,
  onRefresh,
  color,
  label,
  children,
  style,
}: PullToRefreshProps & Partial<Pick<RefreshControlProps, 'style'>> & { children?: ReactNode }) {
  // The scroll view puts its content inside its refresh control.
  return (
    <View style={[styles.fill, style]}>
      {children}
      <Pressable
        role="button"
        aria-label={label}
        aria-busy={isRefreshing}
        disabled={isRefreshing}
        onPress={onRefresh}
        style={styles.button}
      >
        {isRefreshing ? (
          <ActivityIndicator size="small" color={color} />
        ) : (
          <Text style={[styles.sign, { color }]}>↻</Text>
        )}
      </Pressable>
    </View>
  );
}

export const pullToRefresh: PullToRefresh = (props) =>
  (<RefreshButton {...props} />) as ReturnType<PullToRefresh>;

const styles = StyleSheet.create({
  fill: { flex: 1 },
  button: {
    position: 'absolute',
    top: 0,
    alignSelf: 'center',
    width: 48,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
  },
  sign: { fontSize: 18, lineHeight: 24 },
});
