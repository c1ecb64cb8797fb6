/**
 * The moment, in milliseconds, until which nobody can spend the Token or pass it on; null for one that is
 * open. The server may allow payments all the same, and then refuses each.
 */
export function lockedUntil({ unlockTime = 0 }: { unlockTime?: number }, now = Date.now()) {
  const opensAt = unlockTime * 1000;
  return opensAt > now ? opensAt : null;
}
