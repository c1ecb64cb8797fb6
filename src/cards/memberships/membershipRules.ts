import type { MembershipCard } from '@/services/api/types';

/** When an active card runs out; nothing for all others. A time that can't be read never comes. */
export const expiryOf = ({ state, revokedAt, validUntil }: MembershipCard) =>
  state === 'ACTIVE' && !revokedAt ? Date.parse(validUntil) : undefined;

/** The server keeps a card "ACTIVE" that has run out or was revoked. */
export function shownState(card: MembershipCard, now: number): MembershipCard['state'] {
  if (card.revokedAt) return 'REVOKED';
  const expiry = expiryOf(card);
  return expiry !== undefined && expiry <= now ? 'EXPIRED' : card.state;
}
