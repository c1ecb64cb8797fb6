/*
 * Saves one welcome gift with the time of saving, gives it back while it is fresh and removes it
 * when the same gift is cleared. It has a queue and a key of its own, so its work doesn't wait for
 * that of the public claims.
 */
import { validWelcomeGiftTarget, type WelcomeGiftTarget } from '@/environment/createClaimLinks';

import { type ClaimStorage, createClaimWork, isFresh, readRecord } from './savedRecords';

const KEY = 'tavrin.pendingWelcomeGift.v1';

/** The store's welcome gift that somebody signs in for. */
export function createWelcomeGiftStore(storage: ClaimStorage) {
  const { plainStore, environment } = storage;
  const run = createClaimWork(storage, KEY);
  const isHere = (target: WelcomeGiftTarget) =>
    target.environment === environment.getCurrentServerEnv();

  async function read(): Promise<WelcomeGiftTarget | null> {
    const record = await readRecord(plainStore, KEY);
    const target = validWelcomeGiftTarget(record?.merchantId, record?.environment);
    // The server is checked in here, so a gift of another server looks like no gift to both
    // methods that read.
    return target && isHere(target) && isFresh(record?.savedAt) ? target : null;
  }

  return {
    rememberWelcomeGift: (target: WelcomeGiftTarget): Promise<void> =>
      run(async (isSameServer) => {
        if (!isSameServer() || !isHere(target)) return;
        const { merchantId, environment: server } = target;
        const record = { merchantId, environment: server, savedAt: Date.now() };
        await plainStore.setItem(KEY, JSON.stringify(record));
      }),

    /** Leaves it saved: its page clears it. */
    takeWelcomeGift: (): Promise<WelcomeGiftTarget | null> =>
      run(async (isSameServer) => {
        const saved = await read();
        // The work may have been asked for under the former server, so what was read is withheld
        // then.
        return isSameServer() ? saved : null;
      }),

    clearWelcomeGift: ({ merchantId, environment: server }: WelcomeGiftTarget): Promise<void> =>
      run(async () => {
        const saved = await read();
        // Both fields have to match. Clearing a gift that a newer one has replaced leaves the
        // newer one alone.
        if (saved?.merchantId === merchantId && saved.environment === server) {
          await plainStore.removeItem(KEY);
        }
      }),
  };
}
