/*
 * Loads the account's wallets, settles on one, and loads the code for it. Coming back to the
 * foreground refreshes both, and until the code is confirmed again callers get an empty one.
 */
import { useCallback, useEffect, useState } from 'react';

import { hasFailedToLoad } from '@/loading/hasFailedToLoad';
import { type LoadedThing, useLoaded } from '@/loading/useLoaded';
import { foreground } from '@/platform/foreground';
import type { AuthContext } from '@/services/api/types';
import { authStore } from '@/session';

import { isSameContext, loadReceiveCode, type ReceiveCode } from './loadReceiveCode';

const noWallets: AuthContext[] = [];
const noCode: ReceiveCode = {};

/**
 * A refresh counts as loading even though older data is at hand.
 */
const isLoading = <T extends NonNullable<unknown>>(loaded: LoadedThing<T>) =>
  loaded.phase === 'loading' || (loaded.phase === 'ready' && loaded.isRefreshing);

/** The wallets of the account, the chosen one, and its code. */
export function useReceive() {
  const contexts = useLoaded(() => authStore.getAuthContexts(), []);
  const wallets = contexts.phase === 'ready' ? contexts.data : noWallets;
  const [chosen, choose] = useState<AuthContext>();
  // The choice is looked up in the latest list, so a chosen wallet that the account has lost gives
  // way to the first personal one, or else to the first of all. An empty list gives undefined.
  const wallet =
    wallets.find((context) => chosen && isSameContext(context, chosen)) ??
    wallets.find(({ type }) => type === 'PERSONAL') ??
    wallets[0];

  const code = useLoaded(() => loadReceiveCode(wallet), [wallet]);
  // An older code may lead to a wallet that the account has lost, so none is shown until it is confirmed.
  const isConfirmed = code.phase === 'ready' && !isLoading(code) && !hasFailedToLoad(code);

  const refreshContexts = contexts.refresh;
  const refreshCode = code.refresh;
  // Both refreshes start at once, and neither waits for the other.
  const reload = useCallback(() => {
    void refreshContexts();
    void refreshCode();
  }, [refreshContexts, refreshCode]);
  useEffect(
    () =>
      foreground.subscribe((isForeground) => {
        if (isForeground) reload();
      }),
    [reload],
  );

  return {
    wallets,
    wallet,
    choose,
    haveWalletsFailed: !isLoading(contexts) && (hasFailedToLoad(contexts) || wallets.length === 0),
    reload,
    code: isConfirmed ? code.data : noCode,
    isLoading: isLoading(contexts) || isLoading(code),
    reloadCode: refreshCode,
  };
}
