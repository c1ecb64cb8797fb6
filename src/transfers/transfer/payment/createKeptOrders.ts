import type { PlainStore } from '@/platform/plainStore/types';
import type { DoubtSince } from '@/services/api/moneyAnswer';

import { DirectTransferIntentError } from '../../chatIntents/DirectTransferIntentError';

export type Order = { id: string; createdAt: number; doubt?: DoubtSince };
type KeptOrder = Order & { triedAt: number };

export type OrderStorage = Pick<PlainStore, 'getItem' | 'setItem' | 'removeItem' | 'getAllKeys'>;

const PREFIX = 'merchant-chat-order:v1:';

/** Whoever pays the same later than this means another payment. */
const RETRY_MS = 60 * 60_000;

/** The orders whose payment may have to be repeated from this device, each for its hour. */
export function createKeptOrders(storage: OrderStorage) {
  async function read(storageKey: string): Promise<KeptOrder | null> {
    const kept = JSON.parse((await storage.getItem(storageKey)) ?? 'null') as KeptOrder | null;
    return kept && Date.now() - kept.triedAt < RETRY_MS ? kept : null;
  }

  return {
    find: (key: string): Promise<Order | null> => read(PREFIX + key),

    /** Whether one whose key holds all of these texts may have been paid without anybody knowing. */
    async hasDoubt(texts: string[]) {
      for (const storageKey of await storage.getAllKeys()) {
        const isMeant =
          storageKey.startsWith(PREFIX) &&
          texts.every((text) => storageKey.includes(JSON.stringify(text.toLowerCase())));
        if (isMeant && (await read(storageKey))?.doubt !== undefined) return true;
      }
      return false;
    },

    async keep(key: string, order: Order) {
      const kept: KeptOrder = { ...order, triedAt: Date.now() };
      await storage.setItem(PREFIX + key, JSON.stringify(kept)).catch(() => {
        throw new DirectTransferIntentError('INTENT_STORAGE_INVALID');
      });
    },

    /** An order that stays by mistake is paid once all the same. */
    forget: (key: string) => storage.removeItem(PREFIX + key).catch(() => {}),

    async forgetOld() {
      for (const storageKey of await storage.getAllKeys()) {
        const isOver = storageKey.startsWith(PREFIX) && !(await read(storageKey));
        if (isOver) await storage.removeItem(storageKey);
      }
    },
  };
}
