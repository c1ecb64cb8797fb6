import {
  type DependencyList,
  useEffect,
  useEffectEvent,
  useMemo,
  useSyncExternalStore,
} from 'react';

import { createPolling, type PollingRules } from './createPolling';
import { useRemade } from './useRemade';

type Options<T> = PollingRules<T> & {
  /** Counted from the last answer; 2000 when missing, null or 0. */
  everyMs?: number | null;
  /** Told once, in the words of the newest render. */
  onEnd?: (answer: T) => void;
};

/**
 * Follows something that the server finishes later, for as long as the screen is there:
 *
 *     const { answer } = usePolling(() => answered(getPaymentSession(id)), [id], { isOver });
 *
 * It starts over when a dependency changes, and rests while there is nothing to ask for (null).
 */
export function usePolling<T>(
  ask: () => Promise<T> | null,
  dependencies: DependencyList,
  { everyMs, onEnd, ...rules }: Options<T> = {},
) {
  const polling = useRemade(() => createPolling(ask, rules), dependencies);
  const tellEnd = useEffectEvent((answer: T) => onEnd?.(answer));
  useEffect(() => polling.setInterval(everyMs), [polling, everyMs]);
  useEffect(() => polling.start((answer) => tellEnd(answer)), [polling]);
  const polled = useSyncExternalStore(polling.subscribe, polling.getSnapshot);
  return useMemo(() => ({ ...polled, refresh: polling.refresh }), [polled, polling]);
}
