import { environmentAsyncStorage } from '@/environment';
import { authStore, registerLogoutHook } from '@/session';

export const LEDGER_HIDDEN_ENTRIES_KEY = 'ledger.hiddenEntries';
const MAX_STORED = 200;

/** Every user of this device has a set of their own. */
export const storageKey = (userKey?: string | null) =>
  userKey
    ? `${LEDGER_HIDDEN_ENTRIES_KEY}.${userKey.replace(/[^A-Za-z0-9._-]/g, '_')}`
    : LEDGER_HIDDEN_ENTRIES_KEY;

async function keyFor(userKey?: string) {
  if (userKey) return storageKey(userKey);
  const user = await authStore.getAuthUser().catch(() => null);
  return storageKey(user?.publicId);
}

function readTexts(stored: string): string[] {
  try {
    const value: unknown = JSON.parse(stored);
    return Array.isArray(value) ? value.filter((one) => typeof one === 'string') : [];
  } catch {
    return [];
  }
}

/** What somebody wanted to see no more, as entry keys or ids. Fails when the store can't be read. */
export async function loadHiddenLedgerEntries(userKey?: string): Promise<Set<string>> {
  const stored = await environmentAsyncStorage.getItem(await keyFor(userKey));
  return new Set(stored ? readTexts(stored) : []);
}

export async function persistHiddenLedgerEntries(hidden: ReadonlySet<string>, userKey?: string) {
  const latest = [...hidden].slice(-MAX_STORED);
  await environmentAsyncStorage.setItem(await keyFor(userKey), JSON.stringify(latest));
}

// The sets of known users stay for when they come back.
registerLogoutHook(() => environmentAsyncStorage.removeItem(LEDGER_HIDDEN_ENTRIES_KEY));
