import { createQueue } from '@/store/createQueue';

/**
 * Writes of the signed-in account, one after another and across its screens, in the order in which
 * they were asked for. What still waits when the account leaves is never sent.
 */
export function createAccountWrites(registerLogoutHook: (hook: () => void) => unknown) {
  let inTurn = createQueue();
  let account = 0;

  registerLogoutHook(() => {
    account += 1;
    inTurn = createQueue(); // the next account doesn't wait for this one's
  });

  return {
    /**
     * Gives undefined when the account left before its turn. A write that waits before it sends
     * anything asks `isWanted` afterwards.
     */
    enqueue<T>(write: (isWanted: () => boolean) => Promise<T>): Promise<T | undefined> {
      const mine = account;
      const isWanted = () => mine === account;
      return inTurn(async () => (isWanted() ? write(isWanted) : undefined));
    },

    /** Once everything that was asked for so far has ended: a load then reads what was written. */
    waitForWrites: () => inTurn(async () => {}),
  };
}

export type AccountWrites = ReturnType<typeof createAccountWrites>;
