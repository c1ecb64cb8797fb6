import type { PlainStore } from '@/platform/plainStore/types';

import { type DiscardIntentRecord, readDiscardRecord } from './discardRecord';

export type RecordStorage = Pick<PlainStore, 'getItem' | 'setItem' | 'removeItem'>;

/**
 * The place of one record as one page has last seen it. Other pages may write there as well: whoever
 * finds something else than they know changes nothing.
 */
export function createRecordSlot(storage: RecordStorage) {
  let known: string | null = null;
  let record: DiscardIntentRecord | null = null;

  return {
    getRecord: () => record,

    async read(key: string, tokenAddress: string) {
      known = await storage.getItem(key);
      record = readDiscardRecord(known, tokenAddress);
      return record;
    },

    /** Gives the function that undoes it, or null when another page has written meanwhile. */
    async write(key: string, next: DiscardIntentRecord) {
      const former = { known, record };
      if ((await storage.getItem(key)) !== former.known) return null;
      const text = JSON.stringify(next);
      await storage.setItem(key, text);
      known = text;
      record = next;
      return async function undo() {
        if ((await storage.getItem(key)) !== text) return;
        // The former record may stand for an attempt whose end nobody knows yet.
        if (former.known === null) await storage.removeItem(key);
        else await storage.setItem(key, former.known);
        ({ known, record } = former);
      };
    },

    async clear(key: string) {
      if ((await storage.getItem(key)) === known) await storage.removeItem(key);
    },
  };
}

export type RecordSlot = ReturnType<typeof createRecordSlot>;
