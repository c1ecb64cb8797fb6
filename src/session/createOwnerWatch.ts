import { createStore } from '@/store/createStore';

import type { AccountOwner, AuthStore } from './types';

type Dependencies = {
  authStore: AuthStore;
  registerLogoutHook: (hook: () => void) => () => void;
  subscribeSessionOwner: (listener: () => void) => () => void;
};

/** Holds the owner that one screen works for, from `start` until the function that it gives. */
export function createOwnerWatch(session: Dependencies) {
  const { authStore } = session;
  const held = createStore<AccountOwner | null>(null);
  let generation = 0;

  async function load() {
    generation += 1;
    const mine = generation;
    const owner = await authStore.getAccountOwner({ settled: true });
    // Nobody replaces nobody: a screen keeps its account when only the token was cleared.
    if (owner && mine === generation) held.set(owner);
  }

  function forget() {
    generation += 1;
    held.set(null);
  }

  return {
    getSnapshot: held.getSnapshot,
    subscribe: held.subscribe,

    start() {
      void load();
      const stopHook = session.registerLogoutHook(forget);
      // Also after a renewed token, which changes no account and therefore runs no hook.
      const stopListening = session.subscribeSessionOwner(() => {
        const owner = held.getSnapshot();
        if (!owner || !authStore.isAccountOwnerCurrent(owner)) void load();
      });
      return () => {
        stopHook();
        stopListening();
        forget();
      };
    },

    async isCurrent(owner: AccountOwner | null) {
      const mine = generation;
      const isHeld = () => {
        const now = held.getSnapshot();
        return owner && now?.revision === owner.revision && now.token === owner.token;
      };
      if (!owner || !isHeld() || !(await authStore.isCurrentAccountOwner(owner))) return false;
      return mine === generation && Boolean(isHeld());
    },
  };
}
