import type { PlainStore } from '@/platform/plainStore/types';
import type { PushMessages } from '@/platform/pushMessages/types';

const KEY = 'pushTokenStanding';

/** Under an account; or under one that has gone and couldn't be told to leave the device alone. */
type Standing = 'registered' | 'left behind';

type Dependencies = {
  messages: Pick<PushMessages, 'deleteDeviceToken'>;
  storage: Pick<PlainStore, 'getItem' | 'setItem' | 'removeItem'>;
};

/**
 * A withdrawal that failed can't be repeated, since the account's token leaves with the account. But once the
 * push service has dropped the device's own token, nothing that a server sends to it arrives.
 */
export function createTokenDisposal({ messages, storage }: Dependencies) {
  // Of this run of the app, in case that the storage is full or another window sees to its own token first.
  let known: Standing | undefined;

  const note = (standing: Standing) => async () => {
    known = standing;
    await storage.setItem(KEY, standing).catch((error) => {
      console.warn('[push.noteTokenStanding] failed:', error);
    });
  };

  async function clear() {
    known = undefined;
    await storage.removeItem(KEY);
  }

  return {
    /** Before the device is registered: the session may end without a sign-out, or the app with it. */
    noteRegistration: note('registered'),
    noteWithdrawal: clear,
    order: note('left behind'),

    /**
     * Does nothing unless it was ordered, or an account is gone that the device still stands under. Fails
     * without a network; the order stands until it is done.
     */
    async carryOut({ isSignedOut = false } = {}) {
      const standing = known ?? (await storage.getItem(KEY));
      if (standing === null || (standing === 'registered' && !isSignedOut)) return;
      await messages.deleteDeviceToken();
      await clear();
    },
  };
}
