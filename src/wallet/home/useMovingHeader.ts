import { useCallback, useMemo, useState } from 'react';
import { Animated, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';

import { useDockScroll } from '@/ui/dock/useDockScroll';

/**
 * The header lies on the lists and moves up with them, until only the page tabs are left of it. Its
 * heights are 0 until they are measured.
 */
export function useMovingHeader() {
  const { onScroll: moveDock, bottomInset, onScrollEndDrag, onMomentumScrollEnd } = useDockScroll();
  const [scrollOffset] = useState(() => new Animated.Value(0));
  const [actionsHeight, setActionsHeight] = useState(0);
  const [tabsHeight, setTabsHeight] = useState(0);
  const [actionsHidden, setActionsHidden] = useState(false);

  const onScroll = useCallback(
    (event: NativeSyntheticEvent<NativeScrollEvent>) => {
      moveDock(event);
      const offset = event.nativeEvent.contentOffset.y;
      scrollOffset.setValue(Math.max(0, offset));
      setActionsHidden(actionsHeight > 0 && offset >= actionsHeight);
    },
    [moveDock, scrollOffset, actionsHeight],
  );
  /** A new list starts at its top, and the header with it. */
  const start = useCallback(() => {
    scrollOffset.setValue(0);
    setActionsHidden(false);
  }, [scrollOffset]);

  const isMeasured = actionsHeight > 0 && tabsHeight > 0;
  const listFrame = useMemo(
    () => ({
      top: actionsHeight + tabsHeight,
      bottom: bottomInset,
      start,
      scrollHandlers: { onScroll, onScrollEndDrag, onMomentumScrollEnd, scrollEventThrottle: 16 },
    }),
    [actionsHeight, tabsHeight, bottomInset, start, onScroll, onScrollEndDrag, onMomentumScrollEnd],
  );
  return {
    listFrame,
    isMeasured,
    header: { scrollOffset, actionsHeight, actionsHidden, setActionsHeight, setTabsHeight },
  };
}

export type MovingHeader = ReturnType<typeof useMovingHeader>;
