import type { LedgerTrace } from '@/services/api/types';

import { ledgerTraceActionLabel } from '../../traces/traceTypes';
import { type ProfileItem, profileItemKey, savedTarget } from './readProfileItem';

export type ProfileRow = { key: string; item: ProfileItem };

/** The Token that a trace is about: one address of it, and all addresses that hold the same thing. */
function assetOf({ userId, amount, type, token }: LedgerTrace) {
  if (amount == null || !ledgerTraceActionLabel(type)) return null;
  const { issuer, address, logicalTokenId } = token ?? {};
  if (!issuer || !address) return null;
  const keyOf = (by: string, id: string) => JSON.stringify([userId, issuer.id, by, id]);
  return {
    address: keyOf('address', address.toLowerCase()),
    family: logicalTokenId ? keyOf('family', logicalTokenId) : undefined,
  };
}

/**
 * The items as they are shown: of all that happened to one Token only the newest. Its row is named
 * after the Token, so that it stays when something newer happens.
 */
export function profileRows(items: readonly ProfileItem[], isOwnPage: boolean): ProfileRow[] {
  const assets = new Map(
    items.flatMap((item) => {
      const asset = item.kind === 'trace' ? assetOf(item.record) : null;
      return asset ? [[item, asset] as const] : [];
    }),
  );
  const families = new Map<string, string>();
  for (const { address, family } of assets.values()) {
    if (family && !families.has(address)) families.set(address, family);
  }

  const shown = new Set<string>();
  return items.flatMap((item) => {
    // What somebody saved and is gone concerns only them.
    if (item.kind === 'favorite' && !isOwnPage && !savedTarget(item.record)) return [];
    const asset = assets.get(item);
    const key = asset ? (families.get(asset.address) ?? asset.address) : profileItemKey(item);
    if (shown.has(key)) return [];
    shown.add(key);
    return { key, item };
  });
}
