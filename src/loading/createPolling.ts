import { createStore } from '@/store/createStore';

import { reuseEqual } from './reuseEqual';

type Polled<T> = {
  answer?: T;
  /** Why the last question failed; the next answer clears it. */
  error?: unknown;
};

export type PollingRules<T> = {
  /** Nothing more will change after this answer. */
  isOver?: (answer: T) => boolean;
  /** Known from elsewhere, so that the first question can wait. */
  first?: T;
  /** Gives up after so many waits. */
  maxRounds?: number;
};

const DEFAULT_MS = 2000;
const SHORTEST_MS = 500;
/** Also because timers take what they can't count for no time at all. */
const LONGEST_MS = 60_000;

/**
 * Asks for one thing again and again until its end. Each wait begins when the last answer has been
 * dealt with, and failures end nothing. Another thing is followed by another polling.
 */
export function createPolling<T>(
  /** Gives null where there is nothing to follow. */
  ask: () => Promise<T> | null,
  { isOver = () => false, first, maxRounds = Infinity }: PollingRules<T> = {},
) {
  const store = createStore<Polled<T>>({ answer: first });
  let state: 'resting' | 'waiting' | 'asking' = 'resting';
  let hasEnded = false;
  let everyMs = DEFAULT_MS;
  let onEnd: ((answer: T) => void) | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let rounds = 0;
  let questions = 0;
  let answered = 0;

  function wait() {
    clearTimeout(timer);
    state = 'waiting';
    if (hasEnded || rounds >= maxRounds) return;
    timer = setTimeout(async () => {
      state = 'asking';
      rounds += 1;
      await refresh();
      if (state === 'asking') wait();
    }, everyMs);
  }

  function take(answer: T) {
    store.set(reuseEqual(store.getSnapshot(), { answer }));
    const isEnd = !hasEnded && isOver(answer);
    hasEnded ||= isEnd;
    if (state === 'waiting') wait();
    if (isEnd) onEnd?.(answer);
  }

  async function refresh() {
    const asked = ask();
    if (!asked) return clearTimeout(timer);
    questions += 1;
    const question = questions;
    const result = await asked.then(
      (answer) => ({ answer }),
      (error: unknown) => ({ error }),
    );
    // Questions may overlap: an answer from before the one that is shown would turn back time.
    if (state === 'resting' || question < answered) return;
    if ('error' in result) return store.set({ ...store.getSnapshot(), ...result });
    answered = question;
    take(result.answer);
  }

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,

    /** Asks at once, unless the first answer is known. Gives the function that stops it. */
    start(tellEnd?: (answer: T) => void) {
      onEnd = tellEnd;
      wait();
      if (first !== undefined && questions === 0) take(first);
      else if (!hasEnded) void refresh();
      return () => {
        clearTimeout(timer);
        state = 'resting';
      };
    },

    /** A server may name the interval, and anything in its place. What is no time counts as none given. */
    setInterval(wantedMs: number | null | undefined) {
      const isTime = typeof wantedMs === 'number' && wantedMs > 0;
      everyMs = isTime ? Math.min(Math.max(wantedMs, SHORTEST_MS), LONGEST_MS) : DEFAULT_MS;
      if (state === 'waiting') wait();
    },

    /** One question more, at once. */
    refresh,
  };
}
