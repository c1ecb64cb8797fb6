/**
 * Writes of the signed-in account, one after another and across its screens, in the order in which
 * they were asked for. What still waits when the account leaves is never sent.
 */
export function createAccountWrites(registerLogoutHook: (hook: () => void) => unknown) {
  let last: Promise<unknown> = Promise.resolve();
  let account = 0;

  registerLogoutHook(() => {
    account += 1;
    last = Promise.resolve(); // the next account doesn't wait for this one's
  });

  return {
    /**
     * Gives undefined when the account left before its turn. A write that waits before it sends
     * anything asks `isWanted` afterwards.
     */
    enqueue<T>(write: (isWanted: () => boolean) => Promise<T>): Promise<T | undefined> {
      const mine = account;
      const isWanted = () => mine === account;
      const turn = last.then(() => (isWanted() ? write(isWanted) : undefined));
      last = turn.catch(() => {}); // the caller hears of the failure; the others go on
      return turn;
    },

    /** Once everything that was asked for so far has ended: a load then reads what was written. */
    async waitForWrites() {
      await last;
    },
  };
}

export type AccountWrites = ReturnType<typeof createAccountWrites>;
