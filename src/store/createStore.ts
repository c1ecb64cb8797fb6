export type Store<T> = {
  /** The same object until something changed, so it suits `useSyncExternalStore`. */
  getSnapshot(): T;
  set(next: T): void;
  subscribe(listener: () => void): () => void;
};

/** A value that outlives a screen, with listeners. A listener's failure never reaches the writer. */
export function createStore<T>(initial: T): Store<T> {
  let current = initial;
  const registrations = new Set<{ listener: () => void }>();

  return {
    getSnapshot: () => current,
    set(next) {
      if (Object.is(next, current)) return;
      current = next;
      for (const registration of [...registrations]) {
        if (!registrations.has(registration)) continue;
        try {
          registration.listener();
        } catch (error) {
          console.error('[store] listener failed:', error);
        }
      }
    },
    subscribe(listener) {
      const registration = { listener };
      registrations.add(registration);
      return () => void registrations.delete(registration);
    },
  };
}
