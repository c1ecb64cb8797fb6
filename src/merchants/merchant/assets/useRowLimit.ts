import { useEffect, useState } from 'react';

const STEP = 20;

/** How many rows of a long list are drawn: more each time that somebody nears the end of the page. */
export function useRowLimit(
  rowCount: number,
  subscribeToNearEnd: (listener: () => void) => () => void,
) {
  const [limit, setLimit] = useState(STEP);
  const hasMore = limit < rowCount;
  useEffect(() => {
    if (hasMore) return subscribeToNearEnd(() => setLimit(limit + STEP));
  }, [hasMore, limit, subscribeToNearEnd]);
  return limit;
}
