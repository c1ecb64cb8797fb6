import { useCallback, useEffect, useState } from 'react';

import {
  type AccountOwner,
  createFinancialRuns,
  createRuns,
  type FinancialSession,
  type Runs,
} from '@/session';

import { type Act, outcomeOf } from './answerOf';

/**
 * As `useAction`, for buttons that stand in every row of a list: rows don't wait for each other, and a
 * second press in one row does nothing.
 */
export const useRowActions = () => useRowActionsOf<AccountOwner>(createRuns);

/** The same for money and notices: it gets a `FinancialSession`. */
export const useFinancialRowActions = () => useRowActionsOf<FinancialSession>(createFinancialRuns);

function useRowActionsOf<Owner extends AccountOwner>(createRunsOfRow: () => Runs<Owner>) {
  const [running] = useState(() => new Map<string, Runs<Owner>>());
  const [busyRows, setBusyRows] = useState<ReadonlySet<string>>(new Set());
  useEffect(() => () => running.forEach((runs) => runs.cancel()), [running]);

  const run = useCallback(
    async <T>(
      rowId: string,
      act: Act<T, Owner>,
      onDone: (result: T) => void,
      onFailed: (error: unknown) => void,
    ) => {
      if (running.has(rowId)) return;
      const runs = createRunsOfRow();
      running.set(rowId, runs);
      setBusyRows(new Set(running.keys()));
      const outcome = await outcomeOf(runs, act);
      running.delete(rowId);
      if (!outcome) return;
      setBusyRows(new Set(running.keys()));
      if ('data' in outcome) onDone(outcome.data);
      else onFailed(outcome.error);
    },
    [running, createRunsOfRow],
  );
  return { run, busyRows };
}
