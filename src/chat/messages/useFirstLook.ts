import { useEffect, useState } from 'react';

const LONGEST_WAIT_MS = 1000;

/**
 * Whether to show a list of which the names and the order still come from elsewhere: rows that move
 * while somebody reaches for them open the wrong one. Once shown, it stays.
 */
export function useFirstLook({ isThere, isComplete }: { isThere: boolean; isComplete: boolean }) {
  const [isShown, setShown] = useState(false);
  if (isThere && isComplete && !isShown) setShown(true);
  useEffect(() => {
    if (!isThere) return;
    const timer = setTimeout(() => setShown(true), LONGEST_WAIT_MS);
    return () => clearTimeout(timer);
  }, [isThere]);
  return isShown;
}
