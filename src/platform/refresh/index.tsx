import { RefreshControl } from 'react-native';

import type { PullToRefresh as Component } from './types';

export type { PullToRefreshProps } from './types';

// The list hands over its style and itself as a child; both belong to the system's control.
export const PullToRefresh: Component = ({
  isRefreshing,
  onRefresh,
  label,
  color,
  offset,
  ...fromList
}) => (
  <RefreshControl
    {...fromList}
    refreshing={isRefreshing}
    onRefresh={onRefresh}
    accessibilityLabel={label}
    colors={color === undefined ? undefined : [color]}
    progressViewOffset={offset}
  />
);
