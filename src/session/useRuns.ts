import { useEffect, useState } from 'react';

import type { Runs } from './createRuns';
import { createFinancialRuns, createRuns } from './authStore';
import type { AccountOwner } from './types';

function useRunsOf<Owner extends AccountOwner>(create: () => Runs<Owner>) {
  const [runs] = useState(create);
  useEffect(() => runs.cancel, [runs]);
  return runs;
}

/** The runs of one screen; none of them is current once the screen is gone. */
export const useRuns = () => useRunsOf(createRuns);

export const useFinancialRuns = () => useRunsOf(createFinancialRuns);
