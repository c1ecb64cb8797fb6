import type { AccountOwner, Runs } from '@/session';
import { createStore } from '@/store/createStore';

import { answerOf, type Ask } from './answerOf';
import { keepToAccount } from './keepToAccount';
import { reuseEqual } from './reuseEqual';

export type Loaded<T> =
  | { phase: 'loading' }
  | { phase: 'failed'; error: unknown }
  | {
      phase: 'ready';
      data: T;
      /** Somebody asked for newer data and waits for it. */
      isRefreshing: boolean;
      /** Why the newest data couldn't be had; `data` is older then. */
      refreshError?: unknown;
    };

/**
 * Holds one thing of the server for one account: empty again as soon as another account's screens
 * show, asked for again when the token was renewed.
 */
// An answer without data is no answer, so `T` leaves out null and undefined.
export function createLoader<T extends NonNullable<unknown>, Owner extends AccountOwner>(
  runs: Runs<Owner>,
  load: Ask<T, Owner>,
  /** The answer to another question, shown until this one is answered. */
  former?: T,
) {
  const store = createStore<Loaded<T>>(
    former === undefined
      ? { phase: 'loading' }
      : { phase: 'ready', data: former, isRefreshing: true },
  );
  let isAsking = false;
  let hasOwnAnswer = false;

  async function reload() {
    isAsking = true;
    const answer = await answerOf(runs, async (owner, run) => {
      const data = await load(owner, run);
      if (data == null) throw new TypeError('The answer holds no data.');
      return data;
    });
    if (!answer) return; // a newer question, or nobody, waits
    isAsking = false;
    const shown = store.getSnapshot();
    if ('data' in answer) {
      hasOwnAnswer = true;
      store.set(reuseEqual(shown, { phase: 'ready', data: answer.data, isRefreshing: false }));
    } else if (shown.phase === 'ready' && hasOwnAnswer) {
      store.set({ ...shown, isRefreshing: false, refreshError: answer.error });
    } else {
      store.set({ phase: 'failed', error: answer.error });
    }
  }

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,

    /** Gives the function that ends it. */
    start: () =>
      keepToAccount(runs, {
        reload,
        forget: () => store.set({ phase: 'loading' }),
        hasFailed: () => store.getSnapshot().phase === 'failed',
      }),

    /** Asks again without a sign of it: what is shown stays until the answer is there. */
    reload,

    /** Asks again because somebody pressed or pulled, and shows that it does. */
    refresh() {
      const shown = store.getSnapshot();
      store.set(shown.phase === 'ready' ? { ...shown, isRefreshing: true } : { phase: 'loading' });
      return reload();
    },

    /** Changes what is shown after an action that the server has accepted. */
    update(change: (data: T) => T) {
      const shown = store.getSnapshot();
      if (shown.phase === 'ready') store.set({ ...shown, data: change(shown.data) });
      if (isAsking) void reload(); // the answer on its way may not know of the change
    },
  };
}

export type Loader<T extends NonNullable<unknown>> = ReturnType<
  typeof createLoader<T, AccountOwner>
>;
