/*
 * Reduces a merchant's balances to one per address, then gives them as a list, as the held and
 * valid part of it, and as a lookup by address.
 */
import { isValidWalletToken } from '@/tokens/isValidWalletToken';
import { nowInSeconds } from '@/tokens/nowInSeconds';
import type { TokenBalance } from '@/services/api/types';

import { isHeld } from '../../tokens/tokenState';

export type MerchantTokens = ReturnType<typeof listTokens>;

/** A merchant's Tokens, each once, without those that have expired in other people's hands. */
export function listTokens(
  balances: readonly TokenBalance[] | null | undefined,
  now = nowInSeconds(),
) {
  const byAddress = new Map<string, TokenBalance>();
  for (const balance of balances ?? []) {
    const { expiryTime, contractAddress } = balance.token;
    // A missing or zero expiry never ends, and a Token that expires exactly at `now` isn't over
    // yet.
    const isOver = !!expiryTime && expiryTime < now;
    if (isOver && !isHeld(balance)) continue;
    // Lookups in `byAddress` need the address in lower case, too.
    const address = contractAddress.toLowerCase();
    const listed = byAddress.get(address);
    // Setting a key again keeps its place in the Map.
    if (!listed || (!isHeld(listed) && isHeld(balance))) byAddress.set(address, balance);
  }
  const issued = [...byAddress.values()];
  const held = issued.filter((balance) => isHeld(balance) && isValidWalletToken(balance, now));
  return { issued, held, byAddress: byAddress as ReadonlyMap<string, TokenBalance> };
}
