import { useFocusEffect } from 'expo-router';
import { useCallback, useState } from 'react';

/**
 * Ties work to the look that somebody takes at a screen. What it gives, called when the work begins,
 * says from then on whether they still look:
 *
 *     const beginVisit = useVisit();
 *     const isActive = beginVisit();
 */
export function useVisit(): () => () => boolean {
  const [visits] = useState(createVisits);
  useFocusEffect(useCallback(() => visits.start(), [visits]));
  return visits.begin;
}

function createVisits() {
  let current: object | null = null;
  return {
    start() {
      current = {};
      return () => {
        current = null;
      };
    },
    begin() {
      const mine = current;
      return () => mine !== null && mine === current;
    },
  };
}
