import { useIsFocused } from 'expo-router';
import { useCallback, useEffect, useRef } from 'react';

/** Tells work that waits whether this very page is still open and uncovered. */
export function useIsShown(): () => boolean {
  const isFocused = useIsFocused();
  const isShown = useRef(false);
  useEffect(() => {
    isShown.current = isFocused;
    return () => {
      isShown.current = false;
    };
  }, [isFocused]);
  return useCallback(() => isShown.current, []);
}
