import type { PlainStore } from '@/platform/plainStore/types';
import type { PushMessages } from '@/platform/pushMessages/types';

const KEY = 'pushTokenDisposalDue';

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
  let isDueNow = false;

  return {
    async order() {
      isDueNow = true;
      await storage.setItem(KEY, '1').catch((error) => {
        console.warn('[push.orderTokenDisposal] failed:', error);
      });
    },

    /** Does nothing unless it was ordered. Fails without a network; the order stands until it is done. */
    async carryOut() {
      if (!isDueNow && (await storage.getItem(KEY)) === null) return;
      await messages.deleteDeviceToken();
      isDueNow = false;
      await storage.removeItem(KEY);
    },
  };
}
