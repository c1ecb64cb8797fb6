import { useMemo, useState } from 'react';
import {
  Animated,
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  Platform,
} from 'react-native';

/** From here on the cover is out of sight, and the navigation bar stands on the page. */
const SOLID_FROM = 220;

/** What follows the scrolling: the cover, the navigation bar, and the tabs that stay below it. */
export function useScrollChrome(barHeight: number) {
  const [scrollY] = useState(() => new Animated.Value(0));
  const [isSolid, setSolid] = useState(false);
  const [hasStickyTabs, setStickyTabs] = useState(false);
  const [tabsY, setTabsY] = useState(0);

  const onScroll = useMemo(
    () =>
      Animated.event([{ nativeEvent: { contentOffset: { y: scrollY } } }], {
        useNativeDriver: Platform.OS !== 'web',
        listener({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
          const { y } = nativeEvent.contentOffset;
          setSolid(y > SOLID_FROM);
          setStickyTabs(tabsY > 0 && y >= tabsY - barHeight);
        },
      }),
    [scrollY, tabsY, barHeight],
  );
  const onTabsLayout = ({ nativeEvent }: LayoutChangeEvent) => setTabsY(nativeEvent.layout.y);
  return { scrollY, onScroll, onTabsLayout, isSolid, hasStickyTabs };
}
