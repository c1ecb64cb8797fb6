/*
 * Draws LegendList with recycled rows; props come last, so callers can override both defaults.
 */
import { LegendList } from '@legendapp/list/react-native';

import type { LongList as Component } from './types';

export type { LongListHandle, LongListProps } from './types';

export const LongList: Component = (props) => (
  <LegendList recycleItems drawDistance={1000} {...props} />
);
