import { useCallback, useState } from 'react';

import { useLoaded } from '@/loading/useLoaded';
import { accepted } from '@/services/api';
import { getWalletAccounts } from '@/services/api/auth';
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
  const [choice, setChoice] = useState<'none' | 'running' | 'failed'>('none');

  /** True once the app acts for this wallet. */
  const choose = useCallback(
    async ({ contextId }: AuthContext) => {
      setChoice('running');
      try {
        const owner = await authStore.getAccountOwner({ settled: true });
        if (!owner) throw new Error('Nobody is signed in.');
        await authStore.setActiveContextId(contextId, owner);
      } catch {
        setChoice('failed');
        return false;
      }
      await readAgain();
      setChoice('none');
      void syncAgain();
      return true;
    },
    [readAgain, syncAgain],
  );

  const hasServerFailed =
    server.phase === 'failed' || (server.phase === 'ready' && !!server.refreshError);
  return {
    ...(wallets.phase === 'ready' ? wallets.data : { contexts: [], active: null }),
    choose,
    isSwitching: choice === 'running',
    hasFailed: choice === 'failed' || hasServerFailed,
    retry: useCallback(() => {
      setChoice('none');
      void syncAgain();
    }, [syncAgain]),
  };
}

export type Wallets = ReturnType<typeof useWallets>;
