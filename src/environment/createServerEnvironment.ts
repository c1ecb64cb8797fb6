/*
 * Decides which of two servers the app talks to and lets callers notice when that changes. The
 * settings give a first answer at once, and `initServerEnv` may replace it with the stored choice.
 * A change goes through `select`, which moves the name and the snapshot together. Until
 * `initServerEnv` has resolved, the getters can still answer with the default, so work that needs
 * the chosen server has to wait for it.
 */
import type { SecureStore } from '@/platform/secureStore/types';
import { createStore } from '@/store/createStore';

export type ServerEnvironmentName = 'production' | 'staging';

export type ServerSettings = {
  productionApiHost: string;
  stagingApiHost: string;
  apiBaseUrl?: string;
  buildEnv?: string;
};

/** The server that some work began with. Ask `isCurrentServerEnvironment` after every wait. */
export type ServerEnvironmentSnapshot = { readonly baseUrl: string; readonly revision: number };

export type ServerEnvironment = ReturnType<typeof createServerEnvironment>;

const CHOICE_KEY = 'server_env';

export const isEnvironmentName = (text: unknown): text is ServerEnvironmentName =>
  text === 'production' || text === 'staging';

export function createServerEnvironment({
  settings,
  secureStore,
}: {
  settings: ServerSettings;
  secureStore: SecureStore;
}) {
  const hosts = { production: settings.productionApiHost, staging: settings.stagingApiHost };
  const baseUrlOf = (name: ServerEnvironmentName) => `https://${hosts[name]}/api/v1`;

  function environmentOfUrl(url = ''): ServerEnvironmentName | undefined {
    // The host ends at the first `:`, `/`, `?` or `#`, so port and path don't count. An address
    // without https gives no host, and the build name is tried next.
    const host = /^https:\/\/([^/:?#]*)/i.exec(url)?.[1]?.toLowerCase();
    return (['production', 'staging'] as const).find((name) => hosts[name] === host);
  }

  const built =
    environmentOfUrl(settings.apiBaseUrl) ??
    (isEnvironmentName(settings.buildEnv) ? settings.buildEnv : undefined);
  const defaultName = built ?? 'production';

  const allowsChange = new Set<{ ask: () => boolean }>();
  let selected = defaultName;
  const snapshot = createStore<ServerEnvironmentSnapshot>({
    baseUrl: baseUrlOf(selected),
    revision: 0,
  });

  function select(name: ServerEnvironmentName) {
    if (name === selected) return;
    // With no guards, `every` is true and the change goes ahead. A refusal has to throw here,
    // before the name and the snapshot could come apart.
    if (![...allowsChange].every(({ ask }) => ask())) {
      throw new Error('Cannot change environment during a session write');
    }
    selected = name;
    // Going from production to staging and back restores the address but ends at revision 2, so a
    // snapshot from revision 0 no longer counts as current.
    snapshot.set({ baseUrl: baseUrlOf(name), revision: snapshot.getSnapshot().revision + 1 });
  }

  return {
    /** A build that names its environment keeps to it; any other follows the stored choice. */
    async initServerEnv() {
      if (built) {
        select(built);
        await secureStore.setItem(CHOICE_KEY, built);
        return;
      }
      const chosen = await secureStore.getItem(CHOICE_KEY);
      select(isEnvironmentName(chosen) ? chosen : defaultName);
    },

    getApiBaseUrl: () => snapshot.getSnapshot().baseUrl,
    getCurrentServerEnv: () => selected,
    getServerOrigin: () => hosts[selected].toLowerCase(),

    getServerEnvironmentSnapshot: snapshot.getSnapshot,
    isCurrentServerEnvironment(taken: ServerEnvironmentSnapshot) {
      const { baseUrl, revision } = snapshot.getSnapshot();
      return taken.baseUrl === baseUrl && taken.revision === revision;
    },
    subscribeServerEnvironment: snapshot.subscribe,

    /** While `ask` answers false, the environment stays as it is. Gives the function that ends it. */
    guardServerEnvironmentChange(ask: () => boolean) {
      // A new object per call keeps two guards with the same `ask` apart in the set: ending one
      // leaves the other in force.
      const guard = { ask };
      allowsChange.add(guard);
      return () => void allowsChange.delete(guard);
    },
  };
}
