import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useRef } from 'react';

import { foreground } from '@/platform/foreground';
import { isOutcomeUnknown } from '@/services/api/apiError';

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

/** What a page shows of its reading, as every loader has it. */
type Shown = { phase: string; error?: unknown; refreshError?: unknown };

const UNANSWERED_EVERY_MS = 10_000;

const hadNoAnswer = ({ error, refreshError = error }: Shown) =>
  refreshError !== undefined && isOutcomeUnknown(refreshError);

/** With `shown` it also asks again while the page says that it got no answer: the network comes back. */
export function useReloads(
  reload: () => Promise<void>,
  { onFocus, onForeground, everyMs: wantedMs }: Reloads,
  shown?: Shown,
) {
  const everyMs =
    shown && hadNoAnswer(shown)
      ? Math.min(wantedMs ?? UNANSWERED_EVERY_MS, UNANSWERED_EVERY_MS)
      : wantedMs;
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
