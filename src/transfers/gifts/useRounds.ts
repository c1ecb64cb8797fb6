import { useIsFocused } from 'expo-router';
import { useState } from 'react';

/**
 * Counts the times that a screen begins anew: whenever somebody comes to it, and on demand. The number
 * is the `key` of what shall forget everything then.
 */
export function useRounds(): [round: number, startOver: () => void] {
  const isFocused = useIsFocused();
  const [state, setState] = useState({ round: 0, wasFocused: isFocused });
  if (state.wasFocused !== isFocused) {
    setState({ round: state.round + (isFocused ? 1 : 0), wasFocused: isFocused });
  }
  return [state.round, () => setState((now) => ({ ...now, round: now.round + 1 }))];
}
