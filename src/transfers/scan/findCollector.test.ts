/*
 * Checks which wallet findCollector picks for a given active context and list, through a table of
 * cases that share one assertion on identity.
 */
import type { AuthContext } from '@/services/api/types';

import { findCollector } from './findCollector';

/**
 * Without capabilities a staff wallet may collect, as only canRedeem: false bars it; cafe relies
 * on this.
 */
const wallet = (contextId: string, more: Partial<AuthContext> = {}): AuthContext => ({
  contextId,
  type: 'MERCHANT_STAFF',
  walletAddress: `0x${contextId}`,
  label: contextId,
  ...more,
});
const mayRedeem = (canRedeem: boolean) => ({
  capabilities: { canRedeem, canDistribute: true, canViewInventory: true },
});

const personal = wallet('personal', { type: 'PERSONAL' });
const barred = wallet('barred', mayRedeem(false));
const cafe = wallet('cafe');
const books = wallet('books', mayRedeem(true));

// In the first case books stands last in the list and still wins, because the active wallet is
// tried first.
test.each([
  ['the active one', books, [personal, cafe, books], books],
  ['another one while the personal one is active', personal, [personal, barred, cafe], cafe],
  ['another one than an active one that may not', barred, [personal, barred, books], books],
  ['the first one when none is active', null, [personal, cafe, books], cafe],
  ['nobody', personal, [personal, barred], undefined],
])('%s collects', (_, active, contexts, collector) => {
  expect(findCollector(active, contexts)).toBe(collector);
});
