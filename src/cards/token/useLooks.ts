import { useFocusEffect } from 'expo-router';
import { useCallback, useRef, useState } from 'react';

import { foreground } from '@/platform/foreground';

/**
 * Counts the looks that somebody takes at the screen. A new one begins when they come back from another
 * screen or another app, and with `lookAgain`.
 */
export function useLooks() {
  const [look, setLook] = useState(1);
  const lookAgain = useCallback(() => setLook((count) => count + 1), []);
  const wasLeft = useRef(false);

  useFocusEffect(
    useCallback(() => {
      if (wasLeft.current) lookAgain();
      const stopListening = foreground.subscribe((isForeground) => isForeground && lookAgain());
      return () => {
        wasLeft.current = true;
        stopListening();
      };
    }, [lookAgain]),
  );
  return { look, lookAgain };
}
