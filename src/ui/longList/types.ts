import type { LegendListProps, LegendListRef } from '@legendapp/list/react-native';
import type { ReactElement, RefObject } from 'react';

export type LongListHandle = LegendListRef;

export type LongListProps<Item> = LegendListProps<Item> & {
  data: readonly Item[];
  ref?: RefObject<LongListHandle | null>;
};

/**
 * A list that has all its rows at once and jumps to any of them. It uses the views of rows that have
 * left the screen for new ones, and their `useState` with them.
 */
export type LongList = <Item>(props: LongListProps<Item>) => ReactElement;
