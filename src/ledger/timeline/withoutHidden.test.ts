/*
 * Checks that the one mark of a hidden group also covers parts loaded later, with all entries on
 * one Token unless an address is given.
 */
import type { LedgerTimelineEntry } from '@/services/api/types';

import { groupDistributionTraces } from './groupDistributionTraces';
import { hidingKey, withoutHidden } from './withoutHidden';

/**
 * `minute` must be a single digit, since it follows a fixed 0 in the time.
 */
function entry(id: string, userId: string, minute: number, address = '0xAb') {
  const createdAt = `2026-01-01T10:0${minute}:00Z`;
  const token = { address, issuer: { id: 'shop', name: 'Shop' } };
  const trace = { id, userId, type: 'CONSUME', createdAt, token };
  return { kind: 'trace', id, createdAt, trace } as LedgerTimelineEntry;
}

test('a hidden group stays away on pages that come later, but not what is new or the viewer’s own', () => {
  const loaded = [entry('1', 'ann', 5), entry('2', 'me', 4), entry('3', 'bob', 3)];
  const [group] = groupDistributionTraces(loaded);
  const hidden = new Set([hidingKey(group!)]);

  // Older than the group and of the same Token, so only its owner keeps it shown.
  const own = entry('6', 'me', 1);
  const fresh = entry('0', 'ann', 6);
  const otherToken = entry('5', 'bob', 2, '0xCd');
  const all = [fresh, ...loaded, entry('4', 'cy', 2), otherToken, own];
  // Minutes 5, 3 and 2 of the hidden Token go; minute 6 is newer than the group.
  expect(withoutHidden(all, hidden, 'me')).toEqual([fresh, loaded[1], otherToken, own]);
});
