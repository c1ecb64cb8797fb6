import { useFocusEffect } from 'expo-router';
import { useCallback, useRef } from 'react';

import type { AccountOwner } from '@/session';

/**
 * For actions on an entry: call it at the tap, and after each wait the function that it gives. That one
 * says whether the same account still looks at the screen, and hasn't left it since.
 */
export function useStay<Owner extends AccountOwner>(
  owner: Owner,
  isCurrent: (owner: Owner) => Promise<boolean>,
) {
  const visit = useRef(0);
  useFocusEffect(
    useCallback(
      () => () => {
        visit.current += 1;
      },
      [],
    ),
  );
  return useCallback(() => {
    const mine = visit.current;
    return async () => mine === visit.current && (await isCurrent(owner)) && mine === visit.current;
  }, [owner, isCurrent]);
}

export type BeginStay = ReturnType<typeof useStay>;
