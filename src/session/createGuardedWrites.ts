import { createQueue } from '@/store/createQueue';
import { createStore } from '@/store/createStore';

import type { SessionStorage } from './storage';
import type { SessionSnapshot } from './types';

/**
 * Marks a write that renews what somebody is signed in with. Should the app be stopped in the middle, at
 * worst the binding is out of date: the next write drops it, and the server confirms a new one.
 */
export const RENEWAL = 'renewal';
type Marker = '1' | typeof RENEWAL;

export type GuardedWrites = ReturnType<typeof createGuardedWrites>;

/** Runs storage changes together and fails with the first failure once all of them have ended. */
export async function settleSessionWrites(changes: Promise<unknown>[]) {
  const results = await Promise.allSettled(changes);
  const failure = results.find((result) => result.status === 'rejected');
  if (failure) throw failure.reason;
}

/**
 * The one way to change the session: one write after another, each between a marker that is stored
 * before it and removed after it. A marker that is found tells of a write that never ended.
 */
export function createGuardedWrites({ secrets }: Pick<SessionStorage, 'secrets'>) {
  const snapshot = createStore<SessionSnapshot>({ revision: 0, pending: false, poisoned: false });
  const settleWaiters = new Set<() => void>();
  let pendingCount = 0;
  const enqueue = createQueue();

  function publishSessionSnapshot({ moved = 0, poisoned = snapshot.getSnapshot().poisoned }) {
    const current = snapshot.getSnapshot();
    const pending = pendingCount > 0;
    if (moved === 0 && pending === current.pending && poisoned === current.poisoned) return;
    snapshot.set({ revision: current.revision + moved, pending, poisoned });
  }

  /** Counts the session as changing, from now until the returned function is called. */
  function holdSessionTransition() {
    let isHeld = true;
    pendingCount += 1;
    publishSessionSnapshot({ moved: 1 });
    return () => {
      if (!isHeld) return;
      isHeld = false;
      pendingCount -= 1;
      publishSessionSnapshot({ moved: 1 });
      if (pendingCount > 0) return;
      const waiters = [...settleWaiters];
      settleWaiters.clear();
      for (const wake of waiters) wake();
    };
  }

  async function runGuarded<T>(
    body: () => Promise<T>,
    accepts: (result: T) => boolean,
    marker: Marker,
  ) {
    let isMarked = false;
    try {
      const leftBehind = await secrets.getItem('authSessionPending');
      if (leftBehind === RENEWAL) await secrets.removeItem('financialSessionBinding');
      else if (leftBehind !== null) publishSessionSnapshot({ poisoned: true });
      await secrets.setItem('authSessionPending', snapshot.getSnapshot().poisoned ? '1' : marker);
      isMarked = true;
      const result = await body();
      if (snapshot.getSnapshot().poisoned && !accepts(result)) return result;
      await secrets.removeItem('authSessionPending');
      publishSessionSnapshot({ poisoned: false });
      return result;
    } catch (error) {
      if (isMarked) {
        // Whatever the write left behind, it must not pass for a signed-in session.
        await Promise.allSettled([
          secrets.removeItem('accessToken'),
          secrets.removeItem('refreshToken'),
          secrets.removeItem('financialSessionBinding'),
        ]);
      }
      publishSessionSnapshot({ poisoned: true });
      throw error;
    }
  }

  return {
    getSessionSnapshot: snapshot.getSnapshot,
    subscribeSessionChanges: snapshot.subscribe,
    subscribeSessionOwner: (listener: () => void) =>
      snapshot.subscribe(() => {
        if (!snapshot.getSnapshot().pending) listener();
      }),

    /** Settled and whole: the only state in which anybody counts as signed in. */
    isSettledAt(revision: number) {
      const current = snapshot.getSnapshot();
      return !current.pending && !current.poisoned && current.revision === revision;
    },

    /** For work in steps that must end once the session moves: fails after the step during which it did. */
    stepsAt(revision: number) {
      return async <T>(step: Promise<T>): Promise<T> => {
        const result = await step;
        const now = snapshot.getSnapshot();
        if (now.pending || now.revision !== revision) throw new Error('SESSION_CHANGED');
        return result;
      };
    },

    async waitForSessionSettled() {
      while (pendingCount > 0) await new Promise<void>((wake) => settleWaiters.add(wake));
    },

    /**
     * The revision moves by one now and by one at the end, so inside `body` an untouched session
     * stands at the caller's revision + 1. `accepts` tells which results make a poisoned session
     * whole again: those that replaced or ended all of it.
     */
    writeAuthSession<T>(
      body: () => Promise<T>,
      accepts: (result: T) => boolean = () => false,
      marker: Marker = '1',
    ): Promise<T> {
      const result = enqueue(() => runGuarded(body, accepts, marker).finally(() => release()));
      const release = holdSessionTransition();
      return result;
    },

    publishSessionSnapshot,
    holdSessionTransition,
    /** Runs a step after every write that was asked for before it, without announcing a change. */
    enqueue,
  };
}
