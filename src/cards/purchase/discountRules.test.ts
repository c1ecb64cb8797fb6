/*
 * Pins down how periods and typed amounts are read, and how price and saving come out, malformed
 * input included.
 */
import { estimatePurchase, readDiscountPeriods, readPurchaseAmount } from './discountRules';

const periods = [{ lockDays: 30, discountPercent: 5 }];

test.each([
  [periods, periods],
  [JSON.stringify(periods), periods],
  ['{"lockDays":30}', []],
  ['soon', []],
  [undefined, []],
])('the periods on offer are read from %j', (sent, expected) =>
  expect(readDiscountPeriods(sent)).toEqual(expected),
);

// 3.33 with 12% off is 2.9304, so "2.93". The saving of 0.3996 is rounded by itself, to "0.40".
test.each([
  ['10', 5, '9.50', '0.50'],
  ['3.33', 12, '2.93', '0.40'],
  ['12abc', 0, '12.00', '0.00'],
  ['', 5, '0.00', '0.00'],
  ['much', 5, '0.00', '0.00'],
])('%s with %d %% off costs %s', (amount, percent, price, saving) =>
  expect(estimatePurchase(amount, percent)).toMatchObject({ price, saving }),
);

test.each([
  ['12,50', '12.50'],
  ['12.505', '12.505'],
  ['12abc', '12abc'],
])('the amount %s is bought as %s', (typed, amount) =>
  expect(readPurchaseAmount(typed)).toBe(amount),
);
