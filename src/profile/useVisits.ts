import { useFocusEffect } from 'expo-router';
import { useCallback, useState } from 'react';

/** Counts how often the screen was left for another one. */
export function useVisits() {
  const [visits, setVisits] = useState(0);
  useFocusEffect(useCallback(() => () => setVisits((count) => count + 1), []));
  return visits;
}
