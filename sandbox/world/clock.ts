export const DAY_MS = 24 * 60 * 60_000;

type Waiting = { dueAt: number; work: () => void; timer?: NodeJS.Timeout };

export type Clock = ReturnType<typeof createClock>;

/** The sandbox's own time: a test may move it ahead, and what is due by then happens at once. */
export function createClock() {
  const waiting = new Set<Waiting>();
  let offsetMs = 0;
  let lastMs = 0;

  const now = () => Date.now() + offsetMs;

  function run(entry: Waiting) {
    clearTimeout(entry.timer);
    if (waiting.delete(entry)) entry.work();
  }

  return {
    now,
    /** The present moment for a record; never the same twice, so that lists keep their order. */
    isoNow() {
      lastMs = Math.max(now(), lastMs + 1);
      return new Date(lastMs).toISOString();
    },
    isoIn: (ms: number) => new Date(now() + ms).toISOString(),
    isPast: (time: string | undefined) => time !== undefined && Date.parse(time) <= now(),

    after(ms: number, work: () => void) {
      const entry: Waiting = { dueAt: now() + ms, work };
      entry.timer = setTimeout(() => run(entry), ms);
      waiting.add(entry);
    },
    setOffset(ms: number) {
      offsetMs = ms;
      lastMs = 0;
      const due = [...waiting].filter(({ dueAt }) => dueAt <= now());
      due.sort((a, b) => a.dueAt - b.dueAt).forEach(run);
    },
    stop() {
      for (const { timer } of waiting) clearTimeout(timer);
      waiting.clear();
    },
  };
}
