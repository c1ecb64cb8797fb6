import { useState } from 'react';

import { useVisitNumber } from '../form/useVisitNumber';

/**
 * Counts the times that a screen begins anew: whenever somebody comes to it, and on demand. The number
 * is the `key` of what shall forget everything then.
 */
export function useRounds(): [round: number, startOver: () => void] {
  const visit = useVisitNumber();
  const [restarts, setRestarts] = useState(0);
  return [visit + restarts, () => setRestarts((count) => count + 1)];
}
