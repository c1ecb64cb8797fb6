const LIFETIME_MS = 30_000;

/** Remembers what the server said for half a minute. A failure is not remembered. */
export function createBriefMemory<T>(ask: () => Promise<T>, now: () => number = Date.now) {
  let known: { value: T; at: number } | undefined;
  let asking: Promise<T> | undefined;

  async function askNow(): Promise<T> {
    const mine = ask();
    asking = mine;
    try {
      const value = await mine;
      if (asking === mine) known = { value, at: now() }; // else it was forgotten meanwhile
      return value;
    } finally {
      if (asking === mine) asking = undefined;
    }
  }

  return {
    /** The last answer, however old. */
    latest: () => known?.value,
    get: async (): Promise<T> =>
      known && now() - known.at <= LIFETIME_MS ? known.value : (asking ?? askNow()),
    /** The next look asks again, but the last answer counts until there is a newer one. */
    expire() {
      known &&= { ...known, at: -Infinity };
      asking = undefined;
    },
    /** The next look asks again, and nobody keeps an answer that is still on its way. */
    forget() {
      known = undefined;
      asking = undefined;
    },
  };
}
