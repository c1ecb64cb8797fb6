import { RefreshControl } from 'react-native';

import type { PullToRefresh } from './types';

export type { PullToRefresh, PullToRefreshProps } from './types';

export const pullToRefresh: PullToRefresh = ({ isRefreshing, onRefresh, color, label }) => (
  <RefreshControl
    refreshing={isRefreshing}
    onRefresh={onRefresh}
    colors={color ? [color] : undefined}
    tintColor={color}
    aria-label={label}
  />
);
