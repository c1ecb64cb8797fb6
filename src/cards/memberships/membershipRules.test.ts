/*
 * Checks which state a card is shown in, against a fixed time and one active card that each case
 * changes a little.
 */
import type { MembershipCard } from '@/services/api/types';

import { shownState } from './membershipRules';

const NOW = Date.parse('2026-05-01T12:00:00Z');
/**
 * Ends one second after NOW, so the unchanged card is still active.
 */
const active: MembershipCard = {
  id: 'card',
  merchant: { name: 'Corner Cafe' },
  state: 'ACTIVE',
  level: 'VIP',
  validUntil: '2026-05-01T12:00:01Z',
};

// An unreadable end parses to NaN, and NaN <= NOW is false, so that card stays ACTIVE.
test.each<[string, Partial<MembershipCard>, string]>([
  ['before its end', {}, 'ACTIVE'],
  ['at its end', { validUntil: '2026-05-01T12:00:00Z' }, 'EXPIRED'],
  ['with an end that cannot be read', { validUntil: 'soon' }, 'ACTIVE'],
  ['suspended, and past its end', { state: 'SUSPENDED', validUntil: '2020-01-01' }, 'SUSPENDED'],
  ['revoked', { revokedAt: '2026-04-01T00:00:00Z' }, 'REVOKED'],
  ['revoked, and past its end', { revokedAt: '2026-04-01', validUntil: '2026-04-30' }, 'REVOKED'],
])('a card %s', (_, changes, expected) => {
  expect(shownState({ ...active, ...changes }, NOW)).toBe(expected);
});
