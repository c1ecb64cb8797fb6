import { createSignal } from './createSignal';
import { createStore } from './createStore';

/** A pause that every further `begin` starts anew. */
export function createRest(lengthMs: number) {
  const isOn = createStore(false);
  const begun = createSignal();
  let timer: ReturnType<typeof setTimeout>;
  return {
    /** Whether it goes on. */
    getSnapshot: isOn.getSnapshot,
    subscribe: isOn.subscribe,
    /** Hears of each beginning, also of those during the pause. */
    onBegin: begun.subscribe,
    begin() {
      clearTimeout(timer);
      timer = setTimeout(() => isOn.set(false), lengthMs);
      isOn.set(true);
      begun.notify();
    },
  };
}
