import type { AccountOwner, Runs } from '@/session';

type Loading = {
  reload: () => Promise<void>;
  /** Shows nothing of the account that has left. */
  forget: () => void;
  hasFailed: () => boolean;
};

/**
 * Loads, and loads again for every other account, and after a failure whenever the session has changed:
 * a renewed token may cure it. Gives the function that ends this and drops the answer on its way.
 */
export function keepToAccount<Owner extends AccountOwner>(
  runs: Runs<Owner>,
  { reload, forget, hasFailed }: Loading,
) {
  void reload();
  const unsubscribe = runs.subscribe((change) => {
    if (change === 'account') forget();
    if (change === 'account' || hasFailed()) void reload();
  });
  return () => {
    unsubscribe();
    runs.cancel();
  };
}
