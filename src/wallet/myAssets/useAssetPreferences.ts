/*
 * Reads the list's sort, compact mode and hidden merchants from stored text and turns each into a
 * typed value with a fallback. Sort and hidden merchants have one key for the device, while
 * compact mode is kept per server and user.
 */
import { useEffect, useMemo, useState } from 'react';

import { getApiBaseUrl } from '@/environment';
import { authStore } from '@/session';

import { useStoredText } from '../useStoredText';
import type { AssetSort } from './listHomeAssets';

const SORTS: readonly string[] = ['amount', 'alpha', 'issuer', 'recent'] satisfies AssetSort[];

/** How somebody likes to see their Tokens, as the device remembers it. */
export function useAssetPreferences() {
  const userId = useUserId();
  // Undefined until the user id has been read, so compact mode has no key on the first render.
  const compactKey =
    userId && `wallet.compactAssets:${encodeURIComponent(getApiBaseUrl())}:${userId}`;
  const [sort, chooseSort] = useStoredText('wallet.assetSort');
  const [compact, chooseCompact] = useStoredText(compactKey);
  const [hidden] = useStoredText('consumer.hiddenMerchantIds');

  return {
    assetSort: sort !== null && SORTS.includes(sort) ? (sort as AssetSort) : 'issuer',
    switchSort: (next: AssetSort) => chooseSort(next),
    compactAssets: compact === '1',
    toggleCompactAssets: () => chooseCompact(compact === '1' ? '0' : '1'),
    hiddenIds: useMemo(() => readHiddenIds(hidden), [hidden]),
  };
}

function useUserId() {
  const [userId, setUserId] = useState<string>();
  useEffect(() => {
    void authStore.getAuthUser().then((user) => setUserId(user?.id));
  }, []);
  return userId;
}

function readHiddenIds(stored: string | null): ReadonlySet<string> {
  try {
    // Nothing stored reads as an empty list; entries that aren't strings are dropped, and so is
    // any JSON that isn't an array.
    const ids: unknown = JSON.parse(stored ?? '[]');
    return new Set(Array.isArray(ids) ? ids.filter((id) => typeof id === 'string') : []);
  } catch {
    return new Set(); // nobody is hidden by a broken record
  }
}
