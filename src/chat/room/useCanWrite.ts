import { useIsFocused } from 'expo-router';
import { useCallback, useEffect, useRef } from 'react';

/** Tells work that waits whether the user can still write here: the room is open, uncovered and not read-only. */
export function useCanWrite(isReadOnly: boolean): () => boolean {
  const isFocused = useIsFocused();
  const canWrite = useRef(false);
  useEffect(() => {
    canWrite.current = isFocused && !isReadOnly;
    return () => {
      canWrite.current = false;
    };
  }, [isFocused, isReadOnly]);
  return useCallback(() => canWrite.current, []);
}
