import type { PlainStore } from '@/platform/plainStore/types';
import { apiError } from '@/services/api/apiError';
import type { FinancialSession } from '@/session/types';

/** Whose payments they are. */
export type Payer = Pick<FinancialSession, 'userId' | 'walletAddress'>;

export type IntentStorage = Pick<PlainStore, 'getItem' | 'setItem' | 'removeItem'> & {
  /** How many payments go into one entry. Android reads none above 2 MB, and a payment takes about 1 KB. */
  portion?: number;
};

type Format<Intent> = {
  /** Of the entry with the open payments. The further ones are numbered: `key:1`, `key:2`, … */
  key: string;
  /** Throws for a text that it can't trust whole: nobody pays over records that can't be read. */
  read: (text: string) => Intent[];
  write: (intents: readonly Intent[]) => string;
  /** Whether nothing more is expected to happen to it. It may change all the same. */
  isClosed: (intent: Intent) => boolean;
};

export type IntentBook<Intent> = {
  all(): readonly Intent[];
  find(idempotencyKey: string): Intent | undefined;
  /** Writes a new payment at the end, or a changed one in its place, and gives it back. */
  save(intent: Intent): Promise<Intent>;
  /** The same for several at once. */
  saveAll(intents: readonly Intent[]): Promise<void>;
};

/**
 * The stored payments of one account, oldest first. None is ever removed: those that are closed move on
 * to further entries, in portions, and what is found in two of them counts as the later one has it. One
 * piece of work at a time holds them open (`createLock`), or the next save would undo what another one
 * has written.
 */
export async function openIntentBook<Intent extends { idempotencyKey: string }>(
  storage: IntentStorage,
  { key, read, write, isClosed }: Format<Intent>,
): Promise<IntentBook<Intent>> {
  const { portion: size = 300 } = storage;
  const byKey = (intents: readonly Intent[]) =>
    new Map(intents.map((intent) => [intent.idempotencyKey, intent]));

  // Read before the others: who only reads doesn't wait, and a payment may move on meanwhile.
  const text = await storage.getItem(key);
  const movedOn = new Map<string, Intent>();
  let portions = 0;
  for (;;) {
    const portion = await storage.getItem(`${key}:${portions + 1}`);
    if (portion === null) break;
    read(portion).forEach((intent) => movedOn.set(intent.idempotencyKey, intent));
    portions += 1;
  }
  const isMovedOn = (intent: Intent) =>
    isClosed(intent) &&
    JSON.stringify(movedOn.get(intent.idempotencyKey)) === JSON.stringify(intent);
  let present = byKey((text === null ? [] : read(text)).filter((intent) => !isMovedOn(intent)));

  /** There first, and only then no longer here. */
  async function moveOn() {
    const closed = [...present.values()].filter(isClosed);
    while (closed.length >= size) {
      const portion = closed.splice(0, size);
      await storage.setItem(`${key}:${portions + 1}`, write(portion));
      portions += 1;
      for (const intent of portion) {
        movedOn.set(intent.idempotencyKey, intent);
        present.delete(intent.idempotencyKey);
      }
    }
  }

  async function saveAll(saved: readonly Intent[]) {
    const next = new Map([...present, ...byKey(saved)]);
    await storage.setItem(key, write([...next.values()])).catch(() => {
      throw apiError('', 'INTENT_NOT_SAVED'); // what a full device says is no text for people
    });
    present = next;
  }

  return {
    all: () => [...new Map([...movedOn, ...present]).values()],
    find: (idempotencyKey) => present.get(idempotencyKey) ?? movedOn.get(idempotencyKey),
    saveAll,
    async save(intent) {
      const isNew = !present.has(intent.idempotencyKey);
      if (isNew) await moveOn().catch(() => {}); // without room they stay where they are
      await saveAll([intent]);
      return intent;
    },
  };
}

/** Removes what is stored for an account. Fails, and removes nothing, when open payments can't be read. */
export async function forgetIntents<Intent>(
  storage: IntentStorage,
  { key, read, write, isClosed }: Format<Intent>,
  { keepsOpen }: { keepsOpen: boolean },
): Promise<void> {
  const text = keepsOpen ? await storage.getItem(key) : null;
  const open = text === null ? [] : read(text).filter((intent) => !isClosed(intent));
  if (open.length > 0) await storage.setItem(key, write(open));
  else await storage.removeItem(key);

  let portions = 0;
  while ((await storage.getItem(`${key}:${portions + 1}`)) !== null) portions += 1;
  // The last one first: after a gap nobody would find the others.
  for (; portions > 0; portions -= 1) await storage.removeItem(`${key}:${portions}`);
}
