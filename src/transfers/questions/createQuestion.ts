import { createStore } from '@/store/createStore';

type Asked<Subject> = { subject: Subject; settle: (isAgreed: boolean) => void };

/**
 * A yes-or-no question of a payment to the person. The account's payments are locked until it is
 * answered, so whatever ends it without a yes is a no: another question, or a screen that nobody sees.
 */
export function createQuestion<Subject>() {
  const store = createStore<Asked<Subject> | null>(null);
  let isSeen = false;

  /** Only the question that is meant: a button may still be pressed while its window fades. */
  function answer(asked: Asked<Subject> | null, isAgreed: boolean) {
    if (!asked || store.getSnapshot() !== asked) return;
    store.set(null);
    asked.settle(isAgreed);
  }
  const cancel = () => answer(store.getSnapshot(), false);

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    isOpen: () => store.getSnapshot() !== null,
    answer,
    cancel,
    ask(subject: Subject): Promise<boolean> {
      cancel();
      if (!isSeen) return Promise.resolve(false);
      return new Promise((settle) => store.set({ subject, settle }));
    },
    /** Lets the screen ask until the function that it gives is called. */
    start() {
      isSeen = true;
      return () => {
        isSeen = false;
        cancel();
      };
    },
  };
}
