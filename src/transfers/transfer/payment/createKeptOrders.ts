import type { PlainStore } from '@/platform/plainStore/types';
import { apiError } from '@/services/api/apiError';
import type { DoubtSince } from '@/services/api/moneyAnswer';

import { createLock } from '../../intents/createLock';

export type Order = {
  id: string;
  createdAt: number;
  doubt?: DoubtSince;
  /** The doubt that the person knows of. A later one is news to them. */
  seenDoubt?: DoubtSince;
};
type KeptOrder = Order & { triedAt: number };
type KeptDoubt = { storageKey: string; doubt: number };

export type OrderStorage = Pick<PlainStore, 'getItem' | 'setItem' | 'removeItem' | 'getAllKeys'>;

const PREFIX = 'merchant-chat-order:v1:';

/** Whoever pays the same later than this means another payment. */
const RETRY_MS = 60 * 60_000;

/** The orders whose payment may have to be repeated from this device, each for its hour. */
export function createKeptOrders(storage: OrderStorage) {
  const lock = createLock();

  async function read(storageKey: string): Promise<KeptOrder | null> {
    const kept = JSON.parse((await storage.getItem(storageKey)) ?? 'null') as KeptOrder | null;
    return kept && Date.now() - kept.triedAt < RETRY_MS ? kept : null;
  }

  return {
    find: (key: string): Promise<Order | null> => read(PREFIX + key),

    /** Those whose key holds all of these texts and that may have been paid without anybody knowing. */
    async findDoubts(texts: string[]): Promise<KeptDoubt[]> {
      const doubts: KeptDoubt[] = [];
      for (const storageKey of await storage.getAllKeys()) {
        const isMeant =
          storageKey.startsWith(PREFIX) &&
          texts.every((text) => storageKey.includes(JSON.stringify(text.toLowerCase())));
        const { doubt, seenDoubt } = (isMeant && (await read(storageKey))) || {};
        if (doubt !== undefined && doubt !== seenDoubt) doubts.push({ storageKey, doubt });
      }
      return doubts;
    },

    /** The order stays: a repetition must still pay the same one. */
    markSeen: ({ storageKey, doubt }: KeptDoubt) =>
      lock(storageKey, async () => {
        const kept = await read(storageKey);
        if (kept?.doubt !== doubt) return;
        await storage.setItem(storageKey, JSON.stringify({ ...kept, seenDoubt: doubt }));
      }),

    async keep(key: string, order: Order) {
      const kept: KeptOrder = { ...order, triedAt: Date.now() };
      const write = () => storage.setItem(PREFIX + key, JSON.stringify(kept));
      await lock(PREFIX + key, write).catch(() => {
        throw apiError('', 'INTENT_NOT_SAVED');
      });
    },

    /** An order that stays by mistake is paid once all the same. */
    forget: (key: string) =>
      lock(PREFIX + key, () => storage.removeItem(PREFIX + key)).catch(() => {}),

    async forgetOld() {
      for (const storageKey of await storage.getAllKeys()) {
        const isOver = storageKey.startsWith(PREFIX) && !(await read(storageKey));
        if (isOver) await storage.removeItem(storageKey);
      }
    },
  };
}
