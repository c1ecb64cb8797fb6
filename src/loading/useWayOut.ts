import { useIsFocused } from 'expo-router';
import { useCallback, useEffect, useEffectEvent, useState } from 'react';

import { goBack } from '@/platform/navigation';

/**
 * For a page that closes by itself once something is done: call what it gives then. A page that was
 * opened over it meanwhile stays until its reader comes back.
 */
export function useWayOut(leave: () => void = goBack): () => void {
  const isFocused = useIsFocused();
  const [isDone, setDone] = useState(false);
  const go = useEffectEvent(leave);
  useEffect(() => {
    if (isDone && isFocused) go();
  }, [isDone, isFocused]);
  return useCallback(() => setDone(true), []);
}
