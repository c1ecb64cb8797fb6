import type { ComponentType } from 'react';

export type PullToRefreshProps = {
  isRefreshing: boolean;
  onRefresh: () => void;
  /** Names the button that keyboards and screen readers use in the browser. */
  label: string;
  color?: string;
  /** How far below the list's top edge the spinner rests, for lists that run under a header. */
  offset?: number;
};

/** For the `refreshControl` of a ScrollView, FlatList or SectionList, which passes itself as child. */
export type PullToRefresh = ComponentType<PullToRefreshProps>;
