import type { PlainStore } from '@/platform/plainStore/types';

export type IntentStorage = Pick<PlainStore, 'getItem' | 'setItem'>;

type Format<Intent> = {
  key: string;
  /** Throws for a text that it can't trust whole: nobody pays over records that can't be read. */
  read: (text: string) => Intent[];
  write: (intents: readonly Intent[]) => string;
};

export type IntentBook<Intent> = {
  all(): readonly Intent[];
  find(idempotencyKey: string): Intent | undefined;
  /** Writes a new payment at the end, or a changed one in its place, and gives it back. */
  save(intent: Intent): Promise<Intent>;
};

/**
 * The stored payments of one account, oldest first. None is ever removed. One piece of work at a time
 * holds them open (`createLock`), or the next save would undo what another one has written.
 */
export async function openIntentBook<Intent extends { idempotencyKey: string }>(
  storage: IntentStorage,
  { key, read, write }: Format<Intent>,
): Promise<IntentBook<Intent>> {
  const text = await storage.getItem(key);
  let intents: readonly Intent[] = text === null ? [] : read(text);

  return {
    all: () => intents,
    find: (idempotencyKey) => intents.find((intent) => intent.idempotencyKey === idempotencyKey),
    async save(saved) {
      const isSaved = (intent: Intent) => intent.idempotencyKey === saved.idempotencyKey;
      const next = intents.some(isSaved)
        ? intents.map((intent) => (isSaved(intent) ? saved : intent))
        : [...intents, saved];
      await storage.setItem(key, write(next));
      intents = next;
      return saved;
    },
  };
}
