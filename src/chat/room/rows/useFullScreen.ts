import { useEffect, useRef, useState, useSyncExternalStore } from 'react';
import type { LayoutChangeEvent } from 'react-native';

import { foreground } from '@/platform/foreground';

import type { RoomTimeline } from '../createRoomTimeline';

/** What has just come must have been measured by then. */
const MEASURED_MS = 200;

/**
 * Reads on until the messages fill the screen: whoever can't scroll can't ask for older ones. Gives what the
 * list says about its size.
 */
export function useFullScreen({ subscribe, getSnapshot, loadOlder }: RoomTimeline) {
  const { messages, older } = useSyncExternalStore(subscribe, getSnapshot);
  const isForeground = useSyncExternalStore(foreground.subscribe, foreground.getSnapshot);
  const heights = useRef({ list: 0, content: 0 });
  const [isShort, setShort] = useState(false);
  const isDue = isShort && older === 'idle' && isForeground;
  useEffect(() => {
    if (!isDue) return;
    const timer = setTimeout(loadOlder, MEASURED_MS);
    return () => clearTimeout(timer);
  }, [isDue, messages, loadOlder]);

  const measure = (changed: Partial<typeof heights.current>) => {
    const { list, content } = Object.assign(heights.current, changed);
    setShort(content <= list);
  };
  return {
    onLayout: ({ nativeEvent }: LayoutChangeEvent) => measure({ list: nativeEvent.layout.height }),
    onContentSizeChange: (_width: number, height: number) => measure({ content: height }),
  };
}
