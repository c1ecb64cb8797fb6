import { useMemo, useState } from 'react';
import {
  Animated,
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  Platform,
} from 'react-native';

import { createSignal } from '@/store/createSignal';

/** From here on the cover is out of sight, and the navigation bar stands on the page. */
const SOLID_FROM = 220;

/** Near enough to the end of the page to draw more of it. */
const REACH = 1500;

/** What follows the scrolling: the cover, the navigation bar, and the tabs that stay below it. */
export function useScrollChrome(barHeight: number) {
  const [scrollY] = useState(() => new Animated.Value(0));
  const [nearEnd] = useState(createSignal);
  const [isSolid, setSolid] = useState(false);
  const [hasStickyTabs, setStickyTabs] = useState(false);
  const [tabsY, setTabsY] = useState(0);

  const onScroll = useMemo(
    () =>
      Animated.event([{ nativeEvent: { contentOffset: { y: scrollY } } }], {
        useNativeDriver: Platform.OS !== 'web',
        listener({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
          const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
          const { y } = contentOffset;
          setSolid(y > SOLID_FROM);
          setStickyTabs(tabsY > 0 && y >= tabsY - barHeight);
          if (contentSize.height - layoutMeasurement.height - y < REACH) nearEnd.notify();
        },
      }),
    [scrollY, tabsY, barHeight, nearEnd],
  );
  const onTabsLayout = ({ nativeEvent }: LayoutChangeEvent) => setTabsY(nativeEvent.layout.y);
  return {
    scrollY,
    onScroll,
    onTabsLayout,
    isSolid,
    hasStickyTabs,
    subscribeToNearEnd: nearEnd.subscribe,
  };
}
