import { useEffect, useRef } from 'react';
import type { TextInput } from 'react-native';

/** Before that, the window isn't there yet to bring up the keyboard. */
const DELAY_MS = 100;

/**
 * The `ref` of a field in a dialog or sheet that gets the keyboard at once: `autoFocus` comes too early there.
 * Another `attempt` gives it the keyboard again.
 */
export function useOpeningFocus<Field extends Pick<TextInput, 'focus'> = TextInput>(attempt = 0) {
  const field = useRef<Field>(null);
  useEffect(() => {
    const timer = setTimeout(() => field.current?.focus(), DELAY_MS);
    return () => clearTimeout(timer);
  }, [attempt]);
  return field;
}
