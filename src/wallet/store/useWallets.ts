import { useCallback } from 'react';

import { hasFailedToLoad } from '@/loading/hasFailedToLoad';
import { useAction } from '@/loading/useAction';
import { useLoaded } from '@/loading/useLoaded';
import { accepted } from '@/services/api/accepted';
import { getWalletAccounts } from '@/services/api/signIn';
import type { AuthContext } from '@/services/api/types';
import { authStore } from '@/session';

/** The wallets that the session knows, and the one that the whole app acts for. */
async function readWallets() {
  const [contexts, active] = await Promise.all([
    authStore.getAuthContexts(),
    authStore.getActiveContext(),
  ]);
  return { contexts, active };
}

export function useWallets() {
  const wallets = useLoaded(readWallets, []);
  const readAgain = wallets.reload;
  const server = useLoaded(
    async (owner) => {
      const { contexts } = await accepted(getWalletAccounts());
      await authStore.syncAuthContexts(contexts, owner);
      await readAgain();
      return contexts;
    },
    [readAgain],
    { onFocus: true },
  );
  const syncAgain = server.reload;
  const { run, forgetError, ...choice } = useAction();

  const choose = useCallback(
    ({ contextId }: AuthContext, onDone?: () => void) =>
      run(
        async ({ owner }) => {
          await authStore.setActiveContextId(contextId, owner);
          await readAgain();
        },
        () => {
          onDone?.();
          void syncAgain();
        },
      ),
    [run, readAgain, syncAgain],
  );

  return {
    ...(wallets.phase === 'ready' ? wallets.data : { contexts: [], active: null }),
    /** Until it is known for which wallet the app acts. */
    isLoading: wallets.phase === 'loading',
    /** Has the app act for this wallet, and says when it does. */
    choose,
    isSwitching: choice.isBusy,
    hasFailed: !!choice.error || hasFailedToLoad(server),
    retry: useCallback(() => {
      forgetError();
      void syncAgain();
    }, [forgetError, syncAgain]),
  };
}

export type Wallets = ReturnType<typeof useWallets>;
