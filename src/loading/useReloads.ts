import { useFocusEffect } from 'expo-router';
import { useCallback, useRef } from 'react';

import { foreground } from '@/platform/foreground';

import { createPolling } from './createPolling';

/** When a screen asks again by itself. All of it rests while another screen covers this one. */
export type Reloads = {
  onFocus?: boolean;
  onForeground?: boolean;
  /** Counted from the last answer; rests in the background, too. */
  everyMs?: number;
};

export function useReloads(
  reload: () => Promise<void>,
  { onFocus, onForeground, everyMs }: Reloads,
) {
  const loadedFirst = useRef<typeof reload>(undefined);

  useFocusEffect(
    useCallback(() => {
      // The first load is under way when a screen opens.
      if (onFocus && loadedFirst.current === reload) void reload();
      loadedFirst.current = reload;

      const stopListening = foreground.subscribe((isForeground) => {
        if (isForeground && onForeground) void reload();
      });
      const polling = createPolling(
        async () => {
          if (foreground.getSnapshot()) await reload();
          return true;
        },
        { first: true }, // the screen is loading already
      );
      polling.setInterval(everyMs);
      const stopPolling = everyMs ? polling.start() : undefined;
      return () => {
        stopListening();
        stopPolling?.();
      };
    }, [reload, onFocus, onForeground, everyMs]),
  );
}
