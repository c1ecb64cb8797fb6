import { useCallback, useEffect, useState } from 'react';

import { type AccountOwner, createRuns, type Runs } from '@/session';

import { type Act, outcomeOf } from './answerOf';

/**
 * As `useAction`, for buttons that stand in every row of a list: rows don't wait for each other, and a
 * second press in one row does nothing.
 */
export function useRowActions() {
  const [running] = useState(() => new Map<string, Runs>());
  const [busyRows, setBusyRows] = useState<ReadonlySet<string>>(new Set());
  useEffect(() => () => running.forEach((runs) => runs.cancel()), [running]);

  const run = useCallback(
    async <T>(
      rowId: string,
      act: Act<T, AccountOwner>,
      onDone: (result: T) => void,
      onFailed: (error: unknown) => void,
    ) => {
      if (running.has(rowId)) return;
      const runs = createRuns();
      running.set(rowId, runs);
      setBusyRows(new Set(running.keys()));
      const outcome = await outcomeOf(runs, act);
      running.delete(rowId);
      if (!outcome) return;
      setBusyRows(new Set(running.keys()));
      if ('data' in outcome) onDone(outcome.data);
      else onFailed(outcome.error);
    },
    [running],
  );
  return { run, busyRows };
}
