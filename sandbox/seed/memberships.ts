import type { MembershipAction, MembershipEntry } from '@/services/api/types';

import type { World } from '../world/createWorld';
import { idOf } from '../world/ids';
import type { Membership } from '../world/records';
import { merchantId } from './merchants';
import { inDays } from './past';
import { accountId } from './people';

const lifeOfACard: (Partial<MembershipEntry> & { action: MembershipAction })[] = [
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
  { action: 'ACTIVATE', toLevel: 'MEMBER' },
];

const historyOf = (world: World, shop: string, length: number): MembershipEntry[] =>
  lifeOfACard.slice(-length).map((entry, at) => ({
    id: idOf(`membership-entry:${shop}:${at}`),
    createdAt: inDays(world, -10 - at * 28),
    ...entry,
  }));

export function seedMemberships(world: World) {
  const cards: Record<string, Partial<Membership> & { entries?: number }> = {
    cafe: {
      level: 'VIP',
      entries: 12,
      credential: { status: 'CONFIRMED', chainId: 1142, tokenId: '318' },
    },
    books: { progress: { netCents: '18400', thresholdCents: '50000', ruleVersion: 1 } },
    gym: { state: 'SUSPENDED', entries: 3 },
    cinema: { state: 'EXPIRED', validUntil: inDays(world, -30) },
    hair: { state: 'REVOKED', revokedAt: inDays(world, -12) },
  };
  for (const [shop, { entries = 1, ...card }] of Object.entries(cards)) {
    world.memberships.put({
      id: idOf(`membership:${shop}`),
      accountId: accountId('alice'),
      merchantId: merchantId(shop),
      state: 'ACTIVE',
      level: 'MEMBER',
      validUntil: inDays(world, 200),
      history: historyOf(world, shop, entries),
      ...card,
    });
  }
}
