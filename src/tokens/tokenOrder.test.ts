/*
 * Checks the sort orders of Tokens and issuers, down to the criteria that break ties. Holdings
 * come from `testHolding` and are compared by name alone, which keeps a wrong order readable.
 * Where a list is written in its expected order, it is reversed before sorting: a stable sort with
 * a comparator that saw no difference would then fail.
 */
import type { AssetToken } from '@/services/api/types';

import { testHolding } from './holding.testing';
import {
  compareIssuersByRecentActivity,
  sortTokenBalancesForDisplay,
  sortWalletTokenBalances,
  sortWalletTokensByName,
} from './tokenOrder';

/**
 * In seconds, far enough from the present to be sure of their side of the real clock, which
 * `sortTokenBalancesForDisplay` reads.
 */
const [past, future] = [1_000_000_000, 5_000_000_000];
const named = (name: string, balance: string, token: Partial<AssetToken> = {}) =>
  testHolding({ balance, token: { name, ...token } });
const namesOf = (holdings: { token: { name: string } }[]) =>
  holdings.map(({ token }) => token.name);

// The first three share the top tier: a ticket ranks 4, a greeting isn't in the type order and
// ranks 99, and the two greetings are as old as each other, so their names decide. The others
// follow as tiers 1 to 4.
test('usable Tokens come first, then those that unlock later, used up, expired', () => {
  const sorted = [
    named('ticket', '1', { tokenType: 'TICKET' }),
    named('greeting', '1', { tokenType: 'GREETING' }),
    named('past its expiry, still accepted', '1', { expiryTime: past, tokenType: 'GREETING' }),
    named('locked', '1', { unlockTime: future }),
    named('spent', '0.00'),
    named('spent and locked', '0', { unlockTime: future }),
    named('expired', '5', { isExpired: true }),
  ];
  expect(namesOf(sortTokenBalancesForDisplay([...sorted].reverse()))).toEqual(namesOf(sorted));
});

test('Tokens of one kind stand newest first, undated ones last', () => {
  const sorted = [
    named('z', '1', { createdAt: '2026-02-01T00:00:00.000Z' }),
    named('a', '1', { createdAt: '2026-01-01T00:00:00.000Z' }),
    named('b', '1', { createdAt: '2026-01-01T00:00:00.000Z' }),
    named('undated', '1', { createdAt: '' }),
  ];
  expect(namesOf(sortTokenBalancesForDisplay([...sorted].reverse()))).toEqual(namesOf(sorted));
});

// Compared as texts, '9.99' would come before '100'.
test('the wallet sorts by balance as a number', () => {
  const holdings = [named('b', '9.99'), named('a', '10.00'), named('c', '100')];
  expect(namesOf(sortWalletTokenBalances(holdings))).toEqual(['c', 'a', 'b']);
});

test('names are filed under their letter, there by balance, and the rest after Z', () => {
  const holdings = [
    named('7 Eleven', '99'),
    named('zoo', '1'),
    named('Apple', '1'),
    named('avocado', '2'),
    named('张伟', '3'),
  ];
  // Stands in for a component's `getFirstLetter`. 张伟 is filed under Z, where its balance of 3 puts
  // it before zoo with 1; '#' is ranked after Z.
  const letterOf = (name: string) => ({ 张: 'Z', '7': '#' })[name[0]!] ?? name[0]!.toUpperCase();
  expect(namesOf(sortWalletTokensByName(holdings, letterOf))).toEqual([
    'avocado',
    'Apple',
    '张伟',
    'zoo',
    '7 Eleven',
  ]);
});

test('a Token without a name stands where an empty one would', () => {
  const nameless = testHolding();
  delete (nameless.token as Partial<AssetToken>).name;
  const holdings = [named('z', '1'), nameless, named('a', '1')];
  // By letter the nameless one ends up last, while the display order compares the names
  // themselves, and an empty text comes first.
  expect(namesOf(sortWalletTokensByName(holdings))).toEqual(['a', 'z', undefined]);
  expect(namesOf(sortTokenBalancesForDisplay(holdings))).toEqual([undefined, 'a', 'z']);
});

// The latest of an issuer's dates counts, so c with March 2026 beats d despite its older one. No
// Tokens and an unreadable date both give 0, which leaves a and b to their names.
test('the issuer with the latest activity comes first, then names decide', () => {
  const issuer = (name: string, ...days: string[]) => ({
    id: name,
    name,
    tokenBalances: days.map((lastActivityAt) => ({ lastActivityAt })),
  });
  const sorted = [
    issuer('c', '2025-01-01T00:00:00Z', '2026-03-01T00:00:00Z'),
    issuer('d', '2026-02-01T00:00:00Z'),
    issuer('a'),
    issuer('b', 'soon'),
  ];
  expect([...sorted].reverse().sort(compareIssuersByRecentActivity)).toEqual(sorted);
});
