/** Lets requests wait until something happens to a user. */
export function createNews() {
  // Wakers by user id, in a set because one user may have several requests waiting.
  const waiting = new Map<string, Set<() => void>>();

  return {
    tell(userId: string) {
      for (const wake of waiting.get(userId) ?? []) wake();
    },

    /** Ends all waiting, as if everybody had news. */
    tellAll() {
      for (const wakes of waiting.values()) for (const wake of wakes) wake();
    },

    wait(userId: string, { timeoutMs, signal }: { timeoutMs: number; signal: AbortSignal }) {
      const wakes = waiting.get(userId) ?? new Set();
      // An emptied set stays in the map, where the user's next wait finds it.
      waiting.set(userId, wakes);
      return new Promise<void>((resolve) => {
        // News, timeout and abort all end here; whichever comes first removes the other two.
        function wake() {
          clearTimeout(timer);
          signal.removeEventListener('abort', wake);
          wakes.delete(wake);
          resolve();
        }
        const timer = setTimeout(wake, timeoutMs);
        signal.addEventListener('abort', wake);
        wakes.add(wake);
      });
    },
  };
}
