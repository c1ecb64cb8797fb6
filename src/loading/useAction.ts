import { useCallback, useRef, useState } from 'react';

import { type AccountOwner, type Runs, useFinancialRuns, useRuns } from '@/session';

import { outcomeOf, type Act } from './answerOf';

/**
 * What a button does at the server. Presses while it is under way do nothing:
 *
 *     const rename = useAction();
 *     rename.run(() => accepted(renameGroup(id, name)), goBack);
 *
 * The outcome counts only while the page is open and shows the same account.
 */
export const useAction = () => useActionOf(useRuns());

/** The same for what moves money: it gets the `FinancialSession` that pays. */
export const useFinancialAction = () => useActionOf(useFinancialRuns());

function useActionOf<Owner extends AccountOwner>(runs: Runs<Owner>) {
  const [state, setState] = useState<{ isBusy: boolean; error?: unknown }>({ isBusy: false });

  const isRunning = useRef(false); // known before the button is drawn as busy

  const run = useCallback(
    async <T>(
      act: Act<T, Owner>,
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
