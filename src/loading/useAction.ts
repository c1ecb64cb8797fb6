import { useCallback, useRef, useState } from 'react';

import { type AccountOwner, useRuns } from '@/session';

import { outcomeOf, type Act } from './answerOf';

/**
 * What a button does at the server. Presses while it is under way do nothing:
 *
 *     const rename = useAction();
 *     rename.run(() => accepted(renameGroup(id, name)), goBack);
 *
 * The outcome counts only while the page is open and shows the same account.
 */
export function useAction() {
  const runs = useRuns();
  const [state, setState] = useState<{ isBusy: boolean; error?: unknown }>({ isBusy: false });

  const isRunning = useRef(false); // known before the button is drawn as busy

  const run = useCallback(
    async <T>(
      act: Act<T, AccountOwner>,
      onDone?: (result: T) => void,
      onFailed?: (error: unknown) => void,
    ) => {
      if (isRunning.current) return;
      isRunning.current = true;
      setState({ isBusy: true });
      const outcome = await outcomeOf(runs, act);
      isRunning.current = false;
      if (!outcome) return;
      setState({ isBusy: false, ...('error' in outcome && { error: outcome.error }) });
      if ('data' in outcome) onDone?.(outcome.data);
      else onFailed?.(outcome.error);
    },
    [runs],
  );
  const forgetError = useCallback(() => setState(({ isBusy }) => ({ isBusy })), []);

  return { ...state, run, forgetError };
}
