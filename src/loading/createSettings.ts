import type { AccountOwner, AuthStore, Runs } from '@/session';
import type { AccountWrites } from '@/session/createAccountWrites';
import { createStore } from '@/store/createStore';

import { createLoader, type Loaded } from './createLoader';

export type Settings<Values> =
  | Exclude<Loaded<Values>, { phase: 'ready' }>
  | (Extract<Loaded<Values>, { phase: 'ready' }> & {
      isSaving: boolean;
      /** The last change that failed has been taken back, and nothing was changed since. */
      hasFailedToSave: boolean;
    });

export type SettingsOnServer<Values> = {
  load: (owner: AccountOwner) => Promise<Values>;
  /** Gets the changed fields alone. */
  save: (changes: Partial<Values>, owner: AccountOwner) => Promise<unknown>;
};

type Dependencies = {
  runs: Runs;
  writes: AccountWrites;
  authStore: Pick<AuthStore, 'getAccountOwner' | 'isCurrentAccountOwner'>;
};

/**
 * Settings that show a change at once, save it behind the changes before it, and take it back when
 * that fails. `data` is what the server has confirmed, under all changes that are on their way.
 */
export function createSettings<Values extends object>(
  { runs, writes, authStore }: Dependencies,
  { load, save }: SettingsOnServer<Values>,
) {
  const confirmed = createLoader(runs, async (owner) => {
    await writes.waitForWrites();
    return load(owner);
  });
  const store = createStore<Settings<Values>>({ phase: 'loading' });
  let onTheirWay: readonly Partial<Values>[] = [];
  let hasFailedToSave = false;

  function show() {
    const loaded = confirmed.getSnapshot();
    if (loaded.phase !== 'ready') return store.set(loaded);
    const data = Object.assign({}, loaded.data, ...onTheirWay) as Values;
    store.set({ ...loaded, data, isSaving: onTheirWay.length > 0, hasFailedToSave });
  }
  confirmed.subscribe(show);

  /** Gives false when it has been taken back. A field that was changed again meanwhile stays as it is. */
  async function change(changes: Partial<Values>) {
    if (confirmed.getSnapshot().phase !== 'ready') return true;
    const capturing = authStore.getAccountOwner({ settled: true });
    const saving = writes.enqueue(async () => {
      const owner = await capturing;
      const isCurrent = owner !== null && (await authStore.isCurrentAccountOwner(owner));
      if (!isCurrent) throw new Error('SESSION_CHANGED');
      await save(changes, owner);
      return true;
    });
    onTheirWay = [...onTheirWay, changes];
    hasFailedToSave = false;
    confirmed.update((values) => values); // a load on its way starts again, behind this change

    const isSaved = await saving.catch(() => false);
    onTheirWay = onTheirWay.filter((other) => other !== changes);
    const isTakenBack =
      isSaved === false &&
      Object.keys(changes).some((field) => !onTheirWay.some((later) => field in later));
    hasFailedToSave ||= isTakenBack;
    confirmed.update((values) => (isSaved ? { ...values, ...changes } : values));
    return !isTakenBack;
  }

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    start: confirmed.start,
    refresh: confirmed.refresh,
    /** Does nothing while a change is on its way: what is shown is newer than the server. */
    async reload() {
      if (onTheirWay.length === 0) await confirmed.reload();
    },
    change,
  };
}
