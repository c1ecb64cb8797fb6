import type { PlainStore } from '@/platform/plainStore/types';
import type { SecureStore } from '@/platform/secureStore/types';

import type { ServerEnvironment } from './createServerEnvironment';

/** Secrets of the signed-in session, the same names in every environment. */
const SESSION_SECRETS = [
  'accessToken',
  'refreshToken',
  'rememberedLogin',
  'merchantCredentials',
  'authSessionPending',
  'financialSessionBinding',
] as const;

const INSTALLED_KEY = 'app_installed_v1';
const ORIGIN_KEY = 'serverOrigin';
const DRAFT_PREFIX = 'merchant-distribution:';
const SCOPED_KEY = /^auth\.[^.]+\.(.*)$/s;

const isDraft = (name: string) => name.startsWith(DRAFT_PREFIX);
const nameInEnvironment = (key: string) => SCOPED_KEY.exec(key)?.[1];

/** Where a saved account keeps its tokens. The phone's secure store takes few characters in keys. */
export const accountTokensKey = (publicId: string) =>
  `acctTokens.${publicId.replace(/[^A-Za-z0-9._-]/g, '_')}` as const;

export function createEnvironmentStorage({
  secureStore,
  plainStore,
  environment,
}: {
  secureStore: SecureStore;
  plainStore: PlainStore;
  environment: ServerEnvironment;
}) {
  let latest: { origin: string; finished: Promise<void> } | undefined;

  const keyIn = (environmentName: string, name: string) => `auth.${environmentName}.${name}`;
  const environmentStorageKey = (name: string) => keyIn(environment.getCurrentServerEnv(), name);

  /** The key is that of the environment at the call, even if it changes during the wait. */
  async function withKey<T>(name: string, access: (key: string) => Promise<T>): Promise<T> {
    const key = environmentStorageKey(name);
    await latest?.finished.catch(() => {}); // whoever started the reconciliation hears of its failure
    return access(key);
  }

  const scoped = (store: SecureStore): SecureStore => ({
    getItem: (name) => withKey(name, (key) => store.getItem(key)),
    setItem: (name, value) => withKey(name, (key) => store.setItem(key, value)),
    removeItem: (name) => withKey(name, (key) => store.removeItem(key)),
  });

  const removeSecrets = (environmentName: string, names: readonly string[]) =>
    Promise.all(names.map((name) => secureStore.removeItem(keyIn(environmentName, name))));

  /** Distribution drafts follow their server when a build calls its environment by another name. */
  async function adoptDrafts() {
    const keys = new Set(await plainStore.getAllKeys());
    for (const key of keys) {
      const name = nameInEnvironment(key);
      if (!name?.startsWith(`${DRAFT_PREFIX}${environment.getApiBaseUrl()}:`)) continue;
      const target = environmentStorageKey(name);
      const draft = keys.has(target) ? null : await plainStore.getItem(key);
      if (draft === null) continue;
      await plainStore.setItem(target, draft);
      await plainStore.removeItem(key);
    }
  }

  /** The secure store outlives an uninstalled app, so a fresh installation may find old secrets. */
  async function forgetEarlierInstallation() {
    if (await plainStore.getItem(INSTALLED_KEY)) return;
    const names = (await plainStore.getAllKeys()).map(nameInEnvironment);
    const isUpdate = names.some((name) => name !== undefined && !isDraft(name));
    if (!isUpdate) {
      await removeSecrets('production', SESSION_SECRETS);
      await removeSecrets('staging', SESSION_SECRETS);
    }
    await plainStore.setItem(INSTALLED_KEY, '1');
  }

  async function accountsStoredIn(environmentName: string): Promise<string[]> {
    const texts = await Promise.all(
      ['savedAccounts', 'authUser'].map((name) => plainStore.getItem(keyIn(environmentName, name))),
    );
    const records = texts.flatMap((text) => {
      try {
        return JSON.parse(text ?? 'null') as unknown;
      } catch {
        return []; // an unreadable record names no account
      }
    });
    return records
      .map((record) => (record as { publicId?: unknown } | null)?.publicId)
      .filter((publicId) => typeof publicId === 'string');
  }

  async function purge(environmentName: string) {
    const tokens = (await accountsStoredIn(environmentName)).map(accountTokensKey);
    await removeSecrets(environmentName, [...SESSION_SECRETS, ...tokens]);
    const prefix = keyIn(environmentName, '');
    const keys = (await plainStore.getAllKeys()).filter(
      (key) => key.startsWith(prefix) && !isDraft(key.slice(prefix.length)),
    );
    if (keys.length > 0) await plainStore.removeItems(keys);
  }

  async function reconcile(origin: string) {
    const environmentName = environment.getCurrentServerEnv();
    await adoptDrafts().catch((error) => console.warn('[environment.adoptDrafts] failed:', error));
    await forgetEarlierInstallation();
    const stampKey = keyIn(environmentName, ORIGIN_KEY);
    const stamp = await secureStore.getItem(stampKey);
    if (stamp === origin) return;
    // Production data from before the stamp existed is trusted; staging servers come and go.
    if (stamp !== null || environmentName !== 'production') await purge(environmentName);
    await secureStore.setItem(stampKey, origin); // last, so that a purge cut short is repeated
  }

  return {
    environmentStorageKey,
    environmentSecureStore: scoped(secureStore),
    environmentAsyncStorage: scoped(plainStore),

    /** Erases what belongs to another server. Runs once for each origin; a failed run is repeated. */
    reconcileEnvironmentStorageOrigin(): Promise<void> {
      const origin = environment.getServerOrigin();
      if (latest?.origin === origin) return latest.finished;
      const run = { origin, finished: reconcile(origin) };
      latest = run;
      run.finished.catch(() => {
        if (latest === run) latest = undefined;
      });
      return run.finished;
    },
  };
}
