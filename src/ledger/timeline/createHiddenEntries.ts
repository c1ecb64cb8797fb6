import { createStore } from '@/store/createStore';

type Dependencies = {
  load: () => Promise<ReadonlySet<string>>;
  persist: (hidden: ReadonlySet<string>) => Promise<void>;
};

/** The entries that one viewer hides on this device. */
export function createHiddenEntries({ load, persist }: Dependencies) {
  const store = createStore<ReadonlySet<string>>(new Set());
  let generation = 0;
  let lastWrite: Promise<unknown> = Promise.resolve();

  async function read() {
    generation += 1;
    const mine = generation;
    await lastWrite;
    const stored = await load();
    // An older set must not bring back what was hidden meanwhile.
    if (mine === generation) store.set(stored);
  }

  /** Adds to what is stored: this screen may not have read it yet. */
  async function write() {
    const stored = await load();
    const shown = store.getSnapshot();
    // The latest come last: the store drops the first ones when it is full.
    const all = new Set([...[...stored].filter((key) => !shown.has(key)), ...shown]);
    store.set(all);
    await persist(all);
  }

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,

    /** What can't be read stays as it is. */
    read: () => read().catch(() => {}),

    /** Hides entries at once. Should storing that fail, they are back after the next `read`. */
    hide(keys: readonly string[]) {
      generation += 1;
      store.set(new Set([...store.getSnapshot(), ...keys]));
      lastWrite = lastWrite.then(write).catch(() => {});
      return lastWrite;
    },
  };
}
