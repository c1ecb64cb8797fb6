import { createStore } from './createStore';

/** Says that something happened, to everybody who listens. A listener's failure stays its own. */
export function createSignal() {
  const count = createStore(0);
  return { notify: () => count.set(count.getSnapshot() + 1), subscribe: count.subscribe };
}
