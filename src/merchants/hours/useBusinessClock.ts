/*
 * Keeps the time in state and renews it through a chain of single timers, which runs while the
 * screen has focus and the app is in the foreground.
 */
import { useFocusEffect } from 'expo-router';
import { useCallback, useState } from 'react';

import { foreground } from '@/platform/foreground';

const MINUTE_MS = 60_000;
const AFTER_THE_MINUTE_MS = 10;

/** The time, drawn again at each full minute while somebody looks at the page. */
export function useBusinessClock(): Date {
  const [now, setNow] = useState(() => new Date());

  useFocusEffect(
    useCallback(() => {
      let timer: ReturnType<typeof setTimeout> | undefined;
      const stop = () => clearTimeout(timer);
      const tick = () => {
        stop();
        const time = new Date();
        setNow(time);
        // At 12:00:15.000 this waits 45,010 ms, so the next tick falls just after the minute has
        // turned.
        timer = setTimeout(tick, MINUTE_MS - (time.getTime() % MINUTE_MS) + AFTER_THE_MINUTE_MS);
      };
      if (foreground.getSnapshot()) tick();
      const stopListening = foreground.subscribe((isForeground) =>
        isForeground ? tick() : stop(),
      );
      return () => {
        stop();
        stopListening();
      };
    }, []),
  );
  return now;
}
