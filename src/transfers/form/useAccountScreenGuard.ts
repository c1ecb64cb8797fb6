import { useCallback, useEffect, useRef, useState } from 'react';

import { accountScreenStore } from '@/session';

/**
 * Whether the screen is still open and shows the account that it was opened for. Ask after every wait
 * of work that isn't tied to a session of its own.
 */
export function useAccountScreenGuard(): () => boolean {
  const [opened] = useState(accountScreenStore.getSnapshot);
  const isMounted = useRef(false);
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);
  return useCallback(() => isMounted.current && accountScreenStore.isCurrent(opened), [opened]);
}
