import type { ServerEnvironment } from '@/environment';
import type { PlainStore } from '@/platform/plainStore/types';
import { createQueue } from '@/store/createQueue';

export type ClaimStorage = {
  plainStore: PlainStore;
  environment: Pick<ServerEnvironment, 'getCurrentServerEnv' | 'subscribeServerEnvironment'>;
};

const DAY_MS = 24 * 60 * 60 * 1000;

/** Nobody remembers after a day what they wanted to claim. */
export function isFresh(savedAt: unknown): savedAt is number {
  const age = Date.now() - Number(savedAt);
  return typeof savedAt === 'number' && age >= 0 && age < DAY_MS;
}

/** A record as it was written, or null when it can't be read. */
export async function readRecord(
  plainStore: PlainStore,
  key: string,
): Promise<Record<string, unknown> | null> {
  const text = await plainStore.getItem(key);
  try {
    const record: unknown = JSON.parse(text ?? 'null');
    return typeof record === 'object' ? (record as Record<string, unknown> | null) : null;
  } catch {
    return null; // whoever saves next replaces it
  }
}

/**
 * Storage work, one piece after another. Work that was asked for before a change of the server runs after
 * it with `isSameServer` answering false; what stands under the key belongs to the former server and goes.
 */
export function createClaimWork({ plainStore, environment }: ClaimStorage, key: string) {
  const enqueue = createQueue();
  let epoch = 0;
  environment.subscribeServerEnvironment(() => {
    epoch += 1;
    enqueue(() => plainStore.removeItem(key)).catch(() => {}); // it names its server, so it is refused
  });

  return function run<T>(work: (isSameServer: () => boolean) => Promise<T>): Promise<T> {
    const mine = epoch;
    return enqueue(() => work(() => mine === epoch));
  };
}

export type ClaimWork = ReturnType<typeof createClaimWork>;
