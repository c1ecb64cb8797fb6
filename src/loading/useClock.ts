import { useEffect, useState } from 'react';

import { foreground } from '@/platform/foreground';

/** The longest that a timer can wait. */
const MAX_WAIT_MS = 2_147_483_647;

/**
 * The time, drawn again when the next of the given moments has come: a code runs out, a shop opens.
 * Moments and time are milliseconds of `read`, by default those of the device's clock.
 */
export function useClock(
  moments: readonly (number | null | undefined)[],
  read: () => number = Date.now,
): number {
  const [now, setNow] = useState(read);
  const next = Math.min(...moments.map((at) => (at != null && at > now ? at : Infinity)));

  useEffect(() => {
    const look = () => setNow(read());
    // Timers stand still while the phone sleeps.
    const stopListening = foreground.subscribe((isForeground) => isForeground && look());
    if (next === Infinity) return stopListening;
    const wait = Math.min(next - read(), MAX_WAIT_MS);
    // A timer may fire a little early.
    const timer = setTimeout(
      () => (wait < MAX_WAIT_MS ? setNow(Math.max(read(), next)) : look()),
      wait,
    );
    return () => {
      stopListening();
      clearTimeout(timer);
    };
  }, [now, next, read]);

  return now;
}
