// A world in which whatever takes time ends in an order that a seed gives: for searches among many of
// them, in tests and in `bench`.
import { apiError } from '@/services/api/apiError';

import type { Runs } from './createRuns';
import { createSeededRandom } from './seededRandom.testing';
import type { FinancialSession } from './types';

type Wait = { name: string; end: () => void; endsBefore: number };
type Timer = { ring: () => void; dueAt: number };

const SECOND = 1000;

/** No tap and no answer comes before the last one has been dealt with. */
const nextTask = () => new Promise((resolve) => setImmediate(resolve));

export function createSchedule(seed: number, tell: (text: string) => void = () => {}) {
  const random = createSeededRandom(seed);
  const [lossShare, refusalShare] = [random.pick([0, 0.1, 0.3]), random.pick([0, 0.1, 0.3])];
  let now = 1_800_000_000_000;
  let waits: Wait[] = [];
  let timers: Timer[] = [];

  const pass = (name: string, limitMs = 30 * SECOND) =>
    new Promise<void>((end) => waits.push({ name, end, endsBefore: now + limitMs }));

  function endOne(wait: Wait) {
    waits = waits.filter((other) => other !== wait);
    tell(`    ${wait.name}`);
    wait.end();
  }

  /** What can't take so long ends first, and timers ring on their way. */
  async function letTimePass(ms: number) {
    const until = now + ms;
    for (let moves = 0; moves < 100; moves += 1) {
      const wait = waits.find(({ endsBefore }) => endsBefore <= until);
      const timer = timers.reduce<Timer | undefined>(
        (first, one) => (one.dueAt <= until && !(first && first.dueAt <= one.dueAt) ? one : first),
        undefined,
      );
      if (!wait && !timer) break;
      if (wait && !(timer && timer.dueAt < wait.endsBefore)) {
        now = Math.max(now, wait.endsBefore - 1);
        endOne(wait);
      } else if (timer) {
        now = Math.max(now, timer.dueAt);
        timers = timers.filter((other) => other !== timer);
        timer.ring();
      }
      await nextTask();
    }
    now = Math.max(now, until);
  }

  /** A no to the request itself, before anybody has looked at what it is about. */
  function refuseSome(statuses: number[]) {
    if (!random.chance(refusalShare)) return;
    const status = random.pick(statuses);
    tell(`    refused with ${status}`);
    throw apiError('Not now', undefined, status);
  }

  return {
    random,
    tell,
    pass,
    letTimePass,
    refuseSome,

    /**
     * Has a server do something. The request can get lost, or its answer; one that its sender has given up
     * can still arrive within two minutes.
     */
    async request<T>(name: string, act: () => T): Promise<{ code: 0; message: string; data: T }> {
      const answer = () => {
        refuseSome([401, 403, 429, 503]);
        return act();
      };
      if (random.chance(lossShare)) {
        const isLate = random.chance(0.5);
        if (isLate)
          void pass(`${name} arrives late`, 119 * SECOND)
            .then(answer)
            .catch(() => {});
        await pass(`${name} loses its connection`);
        throw new Error('No connection');
      }
      await pass(name);
      const data = answer();
      await pass(`answer to ${name}`);
      if (random.chance(lossShare)) throw new Error('No connection');
      return { code: 0, message: 'ok', data: structuredClone(data) };
    },

    /** Starts so many of these acts, one now and then, and lets everything end. */
    async run(count: number, acts: readonly (() => unknown)[]) {
      const real = { setTimeout, clearTimeout, now: Date.now };
      Date.now = () => now;
      Object.assign(globalThis, {
        setTimeout(ring: () => void, ms = 0) {
          const timer = { ring, dueAt: now + ms };
          timers.push(timer);
          return timer;
        },
        clearTimeout: (timer: Timer) => (timers = timers.filter((other) => other !== timer)),
      });
      try {
        for (let started = 0; started < count;) {
          await nextTask();
          if (random.chance(0.15)) {
            started += 1;
            await random.pick(acts)();
          } else if (waits.length > 0 && random.chance(0.5)) {
            endOne(random.pick(waits));
          }
        }
        for (let round = 0; round < 5; round += 1) await letTimePass(60 * SECOND);
      } finally {
        Object.assign(globalThis, real);
        Date.now = real.now;
      }
    },
  };
}

const owner: FinancialSession = {
  userId: 'ada',
  publicId: 'ada',
  token: 'token',
  walletAddress: '0xwallet',
  revision: 1,
  environment: { baseUrl: 'https://api.example.test', revision: 1 },
};

/** The runs of a page whose account stays signed in. */
export function createTestRuns(): Runs<FinancialSession> {
  let latest = 0;
  return {
    async begin() {
      latest += 1;
      const mine = latest;
      const isLatest = () => mine === latest;
      return {
        owner,
        environment: owner.environment,
        isLatest,
        isCurrent: async () => isLatest(),
        getStaleness: async () => (isLatest() ? null : 'overtaken'),
      };
    },
    cancel: () => void (latest += 1),
    subscribe: () => () => {},
  };
}
