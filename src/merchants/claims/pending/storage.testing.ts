/*
 * Builds storage in memory and a server environment for the tests, with the raw items exposed so
 * that saved texts can be read or planted directly.
 */
import { createServerEnvironment } from '@/environment/createServerEnvironment';
import type { PlainStore } from '@/platform/plainStore/types';

/** A device of its own, at the production server until `moveToStaging`. */
export function createTestStorage() {
  const items = new Map<string, string>();
  const plainStore = {
    getItem: async (key) => items.get(key) ?? null,
    setItem: async (key, value) => void items.set(key, value),
    removeItem: async (key) => void items.delete(key),
  } as PlainStore;
  const environment = createServerEnvironment({
    settings: { productionApiHost: 'api.example', stagingApiHost: 'staging.example' },
    secureStore: {
      // The saved choice is staging, but it takes effect when `moveToStaging` runs the
      // initialisation that reads it.
      getItem: async () => 'staging',
      setItem: async () => {},
      removeItem: async () => {},
    },
  });
  return { items, plainStore, environment, moveToStaging: environment.initServerEnv };
}
