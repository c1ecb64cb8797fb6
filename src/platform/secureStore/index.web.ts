import { openSecretVault, type SecretVault } from './secretVault';
import type { SecureStore } from './types';

export type { SecureStore } from './types';

function memoryVault(): SecretVault {
  const secrets = new Map<string, string>();
  return {
    read: async (key) => secrets.get(key) ?? null,
    write: async (key, value) => void secrets.set(key, value),
    remove: async (key) => void secrets.delete(key),
  };
}

// A browser that keeps no database for us (private windows of some) forgets secrets at a reload.
let opening: Promise<SecretVault> | undefined;
const vault = () => (opening ??= openSecretVault('tavrin-secrets').catch(memoryVault));

export const secureStore: SecureStore = {
  getItem: async (key) => (await vault()).read(key),
  setItem: async (key, value) => (await vault()).write(key, value),
  removeItem: async (key) => (await vault()).remove(key),
};
