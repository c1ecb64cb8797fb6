import { useCallback, useEffect, useRef, useState } from 'react';

import { settle } from './answerOf';

/**
 * As `useAction`, for what needs no account, or may itself change who is signed in. Presses while it is
 * under way do nothing, and its outcome counts only while the page is open.
 */
export function usePublicAction() {
  const [isBusy, setBusy] = useState(false);
  const isRunning = useRef(false); // known before the button is drawn as busy
  const isOpen = useRef(true);
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);

  const run = useCallback(
    async <T>(
      act: (isPageOpen: () => boolean) => Promise<T>,
      onDone?: (result: T) => void,
      onFailed?: (error: unknown) => void,
    ) => {
      if (isRunning.current) return;
      isRunning.current = true;
      setBusy(true);
      const outcome = await settle(() => act(() => isOpen.current));
      isRunning.current = false;
      if (!isOpen.current) return;
      setBusy(false);
      if ('data' in outcome) onDone?.(outcome.data);
      else onFailed?.(outcome.error);
    },
    [],
  );
  return { isBusy, run };
}
