import { useCallback, useEffect, useRef, useState } from 'react';
import { Keyboard, type LayoutChangeEvent } from 'react-native';

/** How far the keyboard covers a view that has `onLayout`, in points. */
export function useKeyboardOverlap() {
  const [overlap, setOverlap] = useState(0);
  const bottom = useRef(0);

  useEffect(() => {
    const subscriptions = [
      Keyboard.addListener('keyboardDidShow', ({ endCoordinates }) =>
        setOverlap(Math.max(0, bottom.current - endCoordinates.screenY)),
      ),
      Keyboard.addListener('keyboardDidHide', () => setOverlap(0)),
    ];
    return () => subscriptions.forEach((subscription) => subscription.remove());
  }, []);

  const onLayout = useCallback(
    ({ nativeEvent }: LayoutChangeEvent) => {
      // Once it has made way, the view ends above the keyboard and says nothing of what lies below.
      if (overlap > 0) return;
      bottom.current = nativeEvent.layout.y + nativeEvent.layout.height;
    },
    [overlap],
  );
  return { overlap, onLayout };
}
