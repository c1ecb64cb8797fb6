/*
 * Creates the environment once, when the module loads, from the Expo config and the secure store,
 * and builds the storage helpers on top of it. Loading doesn't read the stored choice; that takes
 * a call of `initServerEnv`.
 */
import Constants from 'expo-constants';

import { plainStore } from '@/platform/plainStore';
import { secureStore } from '@/platform/secureStore';

import { createEnvironmentStorage } from './createEnvironmentStorage';
import { createServerEnvironment, type ServerSettings } from './createServerEnvironment';

export { accountTokensKey } from './createEnvironmentStorage';
export type { ServerEnvironment, ServerEnvironmentSnapshot } from './createServerEnvironment';

export const serverEnvironment = createServerEnvironment({
  settings: Constants.expoConfig?.extra as ServerSettings,
  secureStore,
});

/**
 * Taking these out of the object works because their state lives in a closure and not in `this`.
 */
export const {
  initServerEnv,
  getApiBaseUrl,
  getCurrentServerEnv,
  getServerOrigin,
  getServerEnvironmentSnapshot,
  isCurrentServerEnvironment,
  subscribeServerEnvironment,
  guardServerEnvironmentChange,
} = serverEnvironment;

export const {
  environmentStorageKey,
  environmentSecureStore,
  environmentAsyncStorage,
  reconcileEnvironmentStorageOrigin,
} = createEnvironmentStorage({ secureStore, plainStore, environment: serverEnvironment });
