import type { AccountOwner, AuthStore, Runs } from '@/session';
import { isOutcomeUnknown } from '@/services/api/apiError';
import type { AccountWrites } from '@/session/createAccountWrites';
import { createStore } from '@/store/createStore';

import { createLoader, type Loaded } from './createLoader';

type Settings<Values> =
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
  authStore: Pick<AuthStore, 'getAccountOwner'>;
};

const holds = <Values extends object>(values: Values, changes: Partial<Values>) =>
  Object.entries(changes).every(([field, value]) => values[field as keyof Values] === value);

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
  /** What was asked for in vain. A later load may find it on the server all the same. */
  let takenBack: Partial<Values> = {};

  function show() {
    const loaded = confirmed.getSnapshot();
    if (loaded.phase === 'loading') {
      // Settings that were there are only gone when the account is.
      onTheirWay = [];
      takenBack = {};
    }
    if (loaded.phase !== 'ready') return store.set(loaded);
    const data = Object.assign({}, loaded.data, ...onTheirWay) as Values;
    const isSaving = onTheirWay.length > 0;
    store.set({ ...loaded, data, isSaving, hasFailedToSave: !holds(data, takenBack) });
  }
  confirmed.subscribe(show);

  async function saveFor(owner: AccountOwner, changes: Partial<Values>) {
    try {
      await save(changes, owner);
    } catch (error) {
      // An answer that got lost says nothing: the server may have stored the change.
      if (!isOutcomeUnknown(error) || !holds(await load(owner), changes)) throw error;
    }
  }

  /** Gives false when it has been taken back. A field that was changed again meanwhile stays as it is. */
  async function change(changes: Partial<Values>) {
    if (confirmed.getSnapshot().phase !== 'ready') return true;
    const saving = writes.enqueue(async (isWanted) => {
      // The token may have been renewed since the change was made; the account must be the same.
      const owner = await authStore.getAccountOwner({ settled: true });
      if (!isWanted()) return undefined;
      if (!owner) throw new Error('SESSION_CHANGED');
      await saveFor(owner, changes);
      return true;
    });
    onTheirWay = [...onTheirWay, changes];
    takenBack = {};
    confirmed.update((values) => values); // a load on its way starts again, behind this change

    const isSaved = await saving.catch(() => false);
    if (!onTheirWay.includes(changes)) return true; // another account's settings show by now
    onTheirWay = onTheirWay.filter((other) => other !== changes);
    const lost = isSaved === false ? Object.entries(changes) : [];
    const untouched = lost.filter(([field]) => !onTheirWay.some((later) => field in later));
    takenBack = { ...takenBack, ...Object.fromEntries(untouched) };
    confirmed.update((values) => (isSaved ? { ...values, ...changes } : values));
    return untouched.length === 0;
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
