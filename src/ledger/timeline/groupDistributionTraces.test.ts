/*
 * Checks which traces are shown as one entry and what that entry holds: people are named for a
 * shared Token, while the bonuses of one person are added up.
 */
import type { LedgerTimelineEntry } from '@/services/api/types';

import { groupDistributionTraces } from './groupDistributionTraces';

/**
 * Pads the minute, as 3 must become `10:03` to be a valid ISO time.
 */
const at = (minute: number) => `2026-01-01T10:${String(minute).padStart(2, '0')}:00Z`;

function entry(id: string, minute: number, trace: object = {}, address = '0xAb') {
  const token = { address, issuer: { id: 'shop', name: 'Shop' } };
  const createdAt = at(minute);
  const whole = { id, type: 'CONSUME', userId: id, amount: '1', note: '', createdAt, token };
  return { kind: 'trace', id, createdAt, trace: { ...whole, ...trace } } as LedgerTimelineEntry;
}
/**
 * Person, Token and minute are the same for each bonus, so only the amount and `more` can keep two
 * apart.
 */
const bonus = (id: string, amount: string, more: object = {}) =>
  entry(id, 1, { type: 'BALANCE_BONUS', userId: 'ann', amount, ...more });

test('one Token in several hands is one entry: friends first, in the place of the first', () => {
  const person = (userId: string, isFriend: boolean) => ({
    userId,
    isFriend,
    user: { nickname: userId.toUpperCase() },
  });
  // Entries 1, 2 and 3 belong together, as the case of the address doesn't count. Entry 2 is the
  // newest and gives the id, 1 came first and gives the place, and `a` counts once despite two
  // traces.
  const entries = [
    entry('1', 3, person('b', false)),
    entry('other', 4, {}, '0xcd'),
    entry('2', 5, person('a', true), '0xAB'),
    entry('3', 1, person('a', true)),
  ];
  const [group, other, ...rest] = groupDistributionTraces(entries);
  expect(group).toMatchObject({
    id: '2',
    distributionGroup: { names: ['A', 'B'], count: 2, issuer: 'Shop' },
  });
  expect(other).toBe(entries[1]);
  expect(rest).toEqual([]);
});

// In the last case 1 and 2 add up to 3, and the bonus for friends stays apart with 4.
test.each([
  ['adds up', [bonus('1', '1.5'), bonus('2', '1.05')], ['2.55']],
  ['drops zeros', [bonus('1', '1.25'), bonus('2', '0.75')], ['2']],
  ['a note stands alone', [bonus('1', '1'), bonus('2', '2', { note: 'Hi' })], ['1', '2']],
  ['no amount in cents', [bonus('1', '1'), bonus('2', '1.234')], ['1', '1.234']],
  [
    'missing visibility is private',
    [
      bonus('1', '1'),
      bonus('2', '2', { visibility: 'PRIVATE' }),
      bonus('3', '4', { visibility: 'FRIENDS' }),
    ],
    ['3', '4'],
  ],
])('bonuses: %s', (_, entries, amounts) =>
  expect(groupDistributionTraces(entries).map(({ trace }) => trace!.amount)).toEqual(amounts),
);
