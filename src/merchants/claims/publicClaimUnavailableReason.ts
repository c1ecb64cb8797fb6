/*
 * Gives the first reason that applies, so the order decides: a paused campaign past its expiry is
 * 'expired'. At exactly startsAt it is open, at exactly expiresAt it no longer is.
 */
import type { PublicClaimCampaign } from '@/services/api/types';

type UnavailableReason = 'ended' | 'expired' | 'paused' | 'upcoming' | 'soldOut';

/** Why nobody can claim just now. */
export function publicClaimUnavailableReason(
  { status, startsAt, expiresAt, remaining }: PublicClaimCampaign,
  nowMs: number,
): UnavailableReason | undefined {
  if (status === 'ENDED') return 'ended';
  if (Date.parse(expiresAt) <= nowMs) return 'expired';
  if (status === 'PAUSED') return 'paused';
  if (Date.parse(startsAt) > nowMs) return 'upcoming';
  return remaining <= 0 ? 'soldOut' : undefined;
}
