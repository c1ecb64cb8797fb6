/*
 * Pins down how amounts are read, stored and shown as text. Strict readers refuse whatever isn't a
 * plain amount, by an error, null or undefined, while the formatters hand unknown text back and
 * `readTypedAmount` makes the best of half-typed input.
 */
import {
  calculateWholeUsageCount,
  centsOf,
  centsToDisplay,
  convertAmountToBaseUnits,
  formatDisplayUnitAmount,
  formatStoredCentsAmount,
  normalizeDisplayAmountToFixedDecimals,
  normalizeDisplayAmountToStoredCents,
  readTypedAmount,
} from './amounts';

// Two decimals are filled up before leading zeros go: `007` becomes `00700`, then `700`. For
// `0.00` the last zero is kept, so the result isn't empty.
test.each([
  ['12.5', '1250'],
  [' 0.05\n', '5'],
  ['007', '700'],
  ['0.00', '0'],
  ['98765432109876543210.99', '9876543210987654321099'],
])('%j is stored as %s', (amount, cents) => {
  expect(normalizeDisplayAmountToStoredCents(amount)).toBe(cents);
  expect(convertAmountToBaseUnits(amount, 18)).toBe(cents);
});

test.each([
  ['1.000', 'Amount supports up to 2 decimal places'],
  ...['1.', '.5', '-1', '1,5', '1e3', '', '１'].map((amount) => [
    amount,
    'Amount must be a non-negative number',
  ]),
])('%j is refused', (amount, message) => {
  expect(() => normalizeDisplayAmountToFixedDecimals(amount!)).toThrow(message);
  expect(convertAmountToBaseUnits(amount, 2)).toBeUndefined();
});

// The last row lies far beyond 2^53, where a number can no longer hold every integer; a bigint
// keeps each cent.
test.each([
  ['12.5', 1250n],
  ['00.10', 10n],
  ['0.00', 0n],
  ['90071992547409931.07', 9007199254740993107n],
])('%j has %d cents', (text, cents) => expect(centsOf(text)).toBe(cents));

// ` 1` has no cents here although the function for stored cents trims it: `centsOf` refuses
// surrounding blanks itself. Digits outside 0-9 don't count either.
test.each(['', '1.', '.5', '1.005', '-1', '+1', '1,5', '1 000', ' 1', '1e3', '٣', null, undefined])(
  '%j has none',
  (text) => expect(centsOf(text)).toBeNull(),
);

test('the three ways to show an amount', () => {
  expect(formatStoredCentsAmount('150')).toBe('1.5');
  expect(centsToDisplay('150')).toBe('1.50');
  expect(normalizeDisplayAmountToFixedDecimals('007.1')).toBe('7.10');
});

// `12.9` loses its fraction without rounding, so 12 cents remain, and a zero drops its minus sign.
test.each([
  ['5', '0.05'],
  [100n, '1'],
  [-250, '-2.5'],
  ['-0', '0'],
  ['12.9', '0.12'],
  ['abc', 'abc'],
  [undefined, '0'],
])('%s stored cents read %s', (cents, shown) => expect(formatStoredCentsAmount(cents)).toBe(shown));

test.each([
  ['0012.50', '12.5'],
  ['+3.10', '3.1'],
  ['-0.00', '0'],
  ['1.23456', '1.23456'],
  ['1,000', '1,000'],
  [5, '5'],
  ['', '0'],
])('the amount %j reads %s', (amount, shown) =>
  expect(formatDisplayUnitAmount(amount)).toBe(shown),
);

// 9.99 at 5 is 999n / 500n, which bigint division cuts to 1. A price of zero gives undefined and
// so never reaches the division.
test.each([
  ['10', '2.5', 4],
  ['9.99', '5', 1],
  ['1', '5', 0],
  ['1', '0', undefined],
  ['1', undefined, undefined],
  ['1.234', '1', undefined],
  ['9'.repeat(20), '0.01', Number.MAX_SAFE_INTEGER],
])('a balance of %s at %s a use lasts for %s uses', (balance, price, uses) => {
  expect(calculateWholeUsageCount(balance, price)).toBe(uses);
});

// Three digits after a comma make `1,250` a thousand, two make `12,50` a decimal. `0,001` starts
// with zero, so its comma is decimal and the text is cut to `0.00`.
test.each([
  ['12,50', '12.50'],
  ['12,', '12.'],
  [',5', '.5'],
  ['1 250,50 €', '1250.50'],
  ['1,250', '1250'],
  ['1,250.5', '1250.5'],
  ['1,234,567.89', '1234567.89'],
  ['1.234,56', '1234.56'],
  ['1.234,', '1234.'],
  ['1.234.567', '1234567'],
  ['12.345.678,9', '12345678.9'],
  ['0,001', '0.00'],
  ['1234,567', '1234.56'],
  ['1,2,3', '123'],
  ['12.345', '12.34'],
  ['0.123.456', '0.12'],
  ['1.23,', '1.23'],
  ['1.2.34', '1.23'],
  ['1.234.56', '1.23'],
  ['12a', '12'],
])('typing %j shows %j', (typed, shown) => expect(readTypedAmount(typed)).toBe(shown));
