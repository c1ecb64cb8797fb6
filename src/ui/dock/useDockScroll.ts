/*
 * Connects a tab's list to the dock: offsets become directions in a reader of its own, and
 * directions go to the shared controller. Focus switches the reader on and blur switches it off,
 * so a hidden list can't move the dock that another tab is using.
 */
import { useFocusEffect } from 'expo-router';
import { useCallback, useState } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { createScrollReader } from './createDockMotion';
import { dockClearance } from './dockConfig';
import { useDockController } from './DockProvider';

/**
 * For the main list of a tab: spread the handlers into it, and keep `bottomInset` free below its
 * content, where the dock floats.
 */
export function useDockScroll() {
  const { scroll, settle, expand } = useDockController();
  const { bottom } = useSafeAreaInsets();
  const [reader] = useState(createScrollReader);

  // The callback must stay stable, or the effect would run again on a render while focused and
  // reset the reader's reference in mid-scroll.
  useFocusEffect(
    useCallback(() => {
      reader.start();
      expand();
      return () => {
        reader.stop();
        expand();
      };
    }, [reader, expand]),
  );

  const onScroll = useCallback(
    ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
      if (reader.isReading()) scroll(reader.read(nativeEvent.contentOffset.y));
    },
    [reader, scroll],
  );
  // Both the end of a drag and the end of its momentum restart the idle countdown.
  const onScrollEnd = useCallback(() => {
    if (reader.isReading()) settle();
  }, [reader, settle]);

  return {
    bottomInset: dockClearance(bottom),
    onScroll,
    onScrollEndDrag: onScrollEnd,
    onMomentumScrollEnd: onScrollEnd,
    scrollEventThrottle: 16,
  };
}
