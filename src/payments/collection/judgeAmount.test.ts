/*
 * Checks judgeAmount with two tables: typed texts under varying token rules against a balance of
 * 10.00, then the smallest amount against a missing and an unreadable balance.
 */
import type { PaymentSessionPreview } from '@/services/api/types';

import { judgeAmount } from './judgeAmount';

const stored = { name: 'Espresso Card', type: 'STORED_VALUE' } as const;
const coupon = { name: 'Free Topping', type: 'COUPON' } as const;

const good = { isAmount: true, isOverCap: false, issue: null };
const noAmount = { ...good, isAmount: false };

// The rules are tried in order. 6 fails at the usage price, as 600 % 250 is 100; 7.50 passes it,
// but 750 % 500 leaves 250 for the face value.
test.each<[string, Partial<PaymentSessionPreview['token']>, object]>([
  ['10', {}, good],
  [' 007.50 ', {}, good],
  ['10.01', {}, { ...good, isOverCap: true }],
  ['', {}, noAmount],
  ['0.00', {}, noAmount],
  ['1,5', {}, noAmount],
  ['1.234', {}, noAmount],
  ['2.50', { ...coupon, usagePrice: '2.00' }, { ...good, issue: 'WHOLE_UNIT' }],
  ['2', coupon, good],
  ['6', { usagePrice: '2.50', faceValue: '5' }, { ...good, issue: 'USAGE_PRICE_MULTIPLE' }],
  ['7.50', { usagePrice: '2.50', faceValue: '5' }, { ...good, issue: 'FACE_VALUE_MULTIPLE' }],
  ['7.50', { usagePrice: '0', faceValue: '' }, good],
])('judges "%s" with %j', (typed, rules, expected) => {
  const token = { ...stored, ...rules };
  expect(judgeAmount(typed, { token, availableBalance: '10.00' })).toEqual(expected);
});

// Undefined becomes a cap of 0, which 1 cent exceeds; 10.001 can't be read, so there is no cap.
test.each([
  [undefined, true],
  ['10.001', false],
])('with an available balance of %s the smallest amount is too much: %s', (balance, isOverCap) => {
  const preview = { token: stored, availableBalance: balance as string };
  expect(judgeAmount('0.01', preview)).toMatchObject({ isOverCap });
});
