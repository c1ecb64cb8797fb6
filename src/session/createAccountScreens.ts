import { createStore } from '@/store/createStore';

/** Which account the screens show: signed-in screens are mounted anew for every revision. */
export type AccountScreenSnapshot = { readonly revision: number; readonly switching: boolean };

export type AccountScreens = ReturnType<typeof createAccountScreens>;

export function createAccountScreens() {
  const snapshot = createStore<AccountScreenSnapshot>({ revision: 0, switching: false });
  let runningSwitches = 0;

  function publish(revision: number) {
    snapshot.set({ revision, switching: runningSwitches > 0 });
  }
  const nextRevision = () => snapshot.getSnapshot().revision + 1;

  return {
    getSnapshot: snapshot.getSnapshot,
    subscribe: snapshot.subscribe,

    reset: () => publish(nextRevision()),

    /** Gives the function that ends the switch. */
    beginSwitch() {
      let isRunning = true;
      runningSwitches += 1;
      publish(nextRevision());
      return () => {
        if (!isRunning) return;
        isRunning = false;
        runningSwitches -= 1;
        publish(snapshot.getSnapshot().revision);
      };
    },

    /** True while the screens still show the account they showed when `taken` was taken. */
    isCurrent(taken: AccountScreenSnapshot) {
      const { revision, switching } = snapshot.getSnapshot();
      return !taken.switching && !switching && taken.revision === revision;
    },
  };
}
