import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useRef } from 'react';

import { foreground } from '@/platform/foreground';

import { createPolling } from './createPolling';

/**
 * When a screen asks again by itself. All of it rests while another screen covers this one, and is
 * made up for when it comes back.
 */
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
  const isFocused = useIsFocused();
  const isDue = useRef(false);

  const cover = useEffectEvent(() => {
    isDue.current = Boolean(onFocus || everyMs);
  });
  const comeBack = useEffectEvent(() => {
    if (isDue.current) void reload();
    isDue.current = false;
  });
  useEffect(() => {
    if (isFocused) comeBack();
    else cover();
  }, [isFocused]);

  useEffect(() => {
    if (!onForeground) return;
    return foreground.subscribe((isForeground) => {
      if (isForeground && isFocused) void reload();
      else if (isForeground) isDue.current = true;
    });
  }, [reload, isFocused, onForeground]);

  useEffect(() => {
    if (!everyMs || !isFocused) return;
    const ask = async () => {
      if (foreground.getSnapshot()) await reload();
      return true;
    };
    const polling = createPolling(ask, { first: true }); // the screen is loading already
    polling.setInterval(everyMs);
    return polling.start();
  }, [reload, isFocused, everyMs]);
}
