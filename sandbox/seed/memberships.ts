/*
 * Gives Alice a membership card at each of five shops, in different states of life. A card lists
 * only what sets it apart from an active MEMBER card, and seedMemberships fills in the rest. Its
 * history is made from a list of changes, where the position decides the id and date of an entry.
 */
import type { MembershipAction, MembershipEntry } from '@/services/api/types';

import type { World } from '../world/createWorld';
import { idOf } from '../world/ids';
import type { Membership } from '../world/records';
import { merchantId } from './merchants';
import { inDays } from './past';
import { accountId } from './people';

type Change = Partial<MembershipEntry> & { action: MembershipAction };

/**
 * The first event of a card's life, and so the last in each list. A card without `changes` has
 * this one alone.
 */
const issue: Change = { action: 'ACTIVATE', toLevel: 'MEMBER' };

/**
 * Read it from the bottom: raised to VIP under rule version 1, set back to MEMBER, raised again
 * under version 2. The newest level has to agree with `level` on the cafe card.
 */
const longLife: Change[] = [
  {
    action: 'AUTO_LEVEL',
    fromLevel: 'MEMBER',
    toLevel: 'VIP',
    rule: { version: 2 },
    netCents: '50200',
  },
  { action: 'RENEW' },
  { action: 'RESUME' },
  { action: 'SUSPEND' },
  { action: 'SET_AUTOMATIC', rule: { version: 2 } },
  { action: 'SET_LEVEL', fromLevel: 'VIP', toLevel: 'MEMBER' },
  { action: 'RENEW', lifecycleAction: 'RENEW' },
  {
    action: 'AUTO_LEVEL',
    fromLevel: 'MEMBER',
    toLevel: 'VIP',
    rule: { version: 1 },
    netCents: '50050',
  },
  { action: 'REOPEN' },
  { action: 'REVOKE' },
  { action: 'RENEW' },
  issue,
];

type Seeded = Partial<Membership> & {
  /** Newest first. */
  changes?: Change[];
  /**
   * Age of the newest entry. For `hair` it is 12, the same day as `revokedAt`; for `cinema` 395, a
   * year before the card ran out 30 days ago.
   */
  daysSinceLast?: number;
};

export function seedMemberships(world: World) {
  const cards: Record<string, Seeded> = {
    cafe: {
      level: 'VIP',
      changes: longLife,
      credential: { status: 'CONFIRMED', chainId: 1142, tokenId: '318' },
    },
    books: { progress: { netCents: '18400', thresholdCents: '50000', ruleVersion: 1 } },
    gym: { state: 'SUSPENDED', changes: [{ action: 'SUSPEND' }, { action: 'RENEW' }, issue] },
    cinema: { state: 'EXPIRED', validUntil: inDays(world, -30), daysSinceLast: 395 },
    hair: {
      state: 'REVOKED',
      revokedAt: inDays(world, -12),
      changes: [{ action: 'REVOKE' }, issue],
      daysSinceLast: 12,
    },
  };
  for (const [shop, seeded] of Object.entries(cards)) {
    // Entries lie 28 days apart, so the three of the gym are 10, 38 and 66 days old.
    const { changes = [issue], daysSinceLast = 10, ...card } = seeded;
    world.memberships.put({
      id: idOf(`membership:${shop}`),
      accountId: accountId('alice'),
      merchantId: merchantId(shop),
      state: 'ACTIVE',
      level: 'MEMBER',
      validUntil: inDays(world, 200),
      history: changes.map((change, at) => ({
        id: idOf(`membership-entry:${shop}:${at}`),
        createdAt: inDays(world, -daysSinceLast - at * 28),
        ...change,
      })),
      ...card,
    });
  }
}
