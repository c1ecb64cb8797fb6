/*
 * Tests the titles, amounts and times of wallet notices, above all the input that can't be shown:
 * actions the app doesn't know, amounts that aren't whole cents, and unreadable times.
 */
import type { Translate } from '@/i18n';

import {
  walletNoticeAmount,
  walletNoticeDate,
  walletNoticeDateOnly,
  walletNoticeTitle,
} from './walletNoticeTexts';

/**
 * Gives back the key itself, so the expected titles are text keys and no language is involved.
 */
const keyOf = ((key: string) => key) as Translate;

test.each([
  [{ kind: 'TOKEN_EXPIRED', businessAction: 'TRANSFER' }, 'walletNotices.tokenExpired'],
  [
    { kind: 'ACTIVITY', businessAction: 'INTEREST_ACCRUAL' },
    'walletNotices.actions.interestAccrual',
  ],
  [{ kind: 'ACTIVITY', businessAction: 'OF_A_NEWER_SERVER' }, 'walletNotices.activity'],
  [{ kind: 'ACTIVITY' }, 'walletNotices.activity'],
])('%j is titled %s', (notice, title) =>
  expect(walletNoticeTitle(notice as never, keyOf)).toBe(title),
);

// The escape is the true minus sign, which looks like a hyphen in an editor. Zeros at the end go:
// 150 cents show as 1.5 and 100 as 1.
test.each([
  [{ kind: 'ACTIVITY', amountCents: '150', direction: 'OUT' }, '\u22121.5'],
  [{ kind: 'ACTIVITY', amountCents: '5', direction: 'IN' }, '+0.05'],
  [{ kind: 'ACTIVITY', amountCents: '100' }, '1'],
  [{ kind: 'ACTIVITY', amountCents: '1.5', direction: 'IN' }, null],
  [{ kind: 'ACTIVITY', amountCents: '', direction: 'IN' }, null],
  [{ kind: 'ACTIVITY', amountCents: null }, null],
  [{ kind: 'LIKE', amountCents: '150' }, null],
] as const)('%j shows the amount %s', (notice, amount) =>
  expect(walletNoticeAmount(notice)).toBe(amount),
);

test('a time that cannot be read is none', () => {
  // Noon in UTC is still 4 March in zones from UTC−12 to UTC+11, so a local date comes out the
  // same there.
  const noon = '2026-03-04T12:00:00Z';
  expect(walletNoticeDate('soon', 'en')).toBeNull();
  expect(walletNoticeDateOnly(NaN, 'en')).toBeNull();
  expect(walletNoticeDateOnly(noon, 'en')).toBe('3/4/2026');
  expect(walletNoticeDate(noon, 'en')).toContain('3/4/2026, ');
});
