/*
 * Pins down the rules that the list and its rows share: direction, short addresses, dates and
 * filtering. They are plain functions, so nothing is rendered or mocked.
 */
import type { WalletTransaction } from '@/services/api/types';

import { filterTransactions, formatTxDate, getDirection, shortAddress } from './transactionRules';

// A given direction beats the type, so an outgoing REFUND is sent. The comparison is exact: "IN"
// is not "in" and counts as sent.
test.each([
  [{ direction: 'in', type: 'TRANSFER' }, 'received'],
  [{ direction: 'IN', type: 'TRANSFER' }, 'sent'],
  [{ direction: 'out', type: 'REFUND' }, 'sent'],
  [{ type: 'REFUND' }, 'received'],
  [{ type: 'PAYMENT' }, 'sent'],
])('%j counts as %s', (transaction, direction) => {
  expect(getDirection(transaction)).toBe(direction);
});

// With its prefix the last address has 18 characters, over the limit of 12, so 8 from the start
// and 4 from the end remain.
test.each([
  ['', ''],
  ['0x1234', '0x1234'],
  ['1234567890abcdef', '0x123456..cdef'],
])('the address "%s" reads "%s"', (address, short) => {
  expect(shortAddress(address)).toBe(short);
});

test('a date has its year only when it is another one, and stays as sent when nobody can read it', () => {
  // Taken from the clock, or the first expectation would fail next year. The times carry no zone
  // and are read as local, so the results don't depend on where the test runs.
  const thisYear = new Date().getFullYear();
  expect(formatTxDate(`${thisYear}-03-04T09:05:00`, 'en')).toBe('Mar 4 09:05');
  expect(formatTxDate('2020-03-04T19:05:00', 'en')).toBe('Mar 4, 2020 19:05');
  expect(formatTxDate('soon', 'en')).toBe('soon');
});

test('the search looks at the Token and both people', () => {
  const transactions = [
    {
      id: 'coffee',
      direction: 'in',
      token: { name: 'Coffee Card' } as WalletTransaction['token'],
      fromNickname: 'Bob',
    },
    {
      id: 'book',
      direction: 'out',
      token: { name: 'Book' } as WalletTransaction['token'],
      toNickname: 'Bobby',
    },
    { id: 'nameless', direction: 'in' },
  ] as Partial<WalletTransaction>[] as WalletTransaction[];
  const found = (search: string, direction: 'all' | 'received' = 'all') =>
    filterTransactions(transactions, { direction, search }).map(({ id }) => id);
  // Spaces and capitals don't matter, and either person's nickname can match.
  expect(found(' BOB ')).toEqual(['coffee', 'book']);
  expect(found('bob', 'received')).toEqual(['coffee']);
  // An empty search keeps even the transaction without any names.
  expect(found('')).toEqual(['coffee', 'book', 'nameless']);
});
