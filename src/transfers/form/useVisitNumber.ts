import { useIsFocused } from 'expo-router';
import { useState } from 'react';

/**
 * Counts how often the page came to the front. As the `key` of a form it has the form begin anew: what
 * stood there may have been paid meanwhile.
 */
export function useVisitNumber() {
  const isFocused = useIsFocused();
  const [visit, setVisit] = useState({ isFocused, number: 1 });
  if (visit.isFocused === isFocused) return visit.number;
  const number = isFocused ? visit.number + 1 : visit.number;
  setVisit({ isFocused, number });
  return number;
}
