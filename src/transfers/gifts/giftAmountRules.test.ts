/*
 * Checks the verdict on a typed gift amount against tables of Tokens, with the clock stopped and a
 * balance of 100 unless a row names another. Rows of the first table expect a certain issue or
 * none, and sending is allowed exactly where there is none. Rows of the second expect a refusal
 * without an issue.
 */
import { testHolding } from '@/tokens/holding.testing';
import type { AssetToken } from '@/services/api/types';

import { type GiftAmountIssue, judgeGiftAmount } from './giftAmountRules';

const NOW = 1_800_000_000;

// The clock stands in the last millisecond of the second `NOW`: rounded up, it would already
// unlock the Token with `unlockTime: NOW + 1`.
beforeEach(() => void jest.useFakeTimers({ now: NOW * 1000 + 999 }));
afterEach(() => void jest.useRealTimers());

const judge = (token: Partial<AssetToken>, amount: string, balance = '100') =>
  judgeGiftAmount(testHolding({ token, balance }), amount);

// 100.50 of a COUPON is both too much and not whole: the balance is judged first. A usage price
// goes before a face value, so 5 passes at 2.50 although the face value is 10.
test.each<[Partial<AssetToken>, string, GiftAmountIssue | null]>([
  [{}, '100.01', 'ABOVE_BALANCE'],
  [{ tokenType: 'COUPON' }, '100.50', 'ABOVE_BALANCE'],
  [{ tokenType: 'COUPON' }, '2.50', 'WHOLE_UNIT'],
  [{ tokenType: 'COUPON' }, '2.00', null],
  [{ usagePrice: '2.50' }, '6', 'USAGE_UNIT'],
  [{ usagePrice: '2.50', faceValue: '10' }, '5', null],
  [{ usagePrice: '', faceValue: '10' }, '25', 'FACE_VALUE'],
  [{ usagePrice: '', faceValue: '10' }, '30', null],
  [{ usagePrice: '0' }, '5', 'INVALID_UNIT'],
  [{ faceValue: 'ten' }, '5', 'INVALID_UNIT'],
])('a Token of %j lets %s go: %s', (token, amount, issue) =>
  expect(judge(token, amount)).toEqual({ canSend: issue === null, issue }),
);

test.each([
  ['nothing typed', {}, '', '9'],
  ['no decimals yet', {}, '12.', '90'],
  ['zero', {}, '0.00', '9'],
  ['an amount of a balance that is none', {}, '1', '9.999'],
  ['a Token in the second of its end', { expiryTime: NOW }, '1', '9'],
  ['a Token marked as expired', { isExpired: true }, '1', '9'],
  ['a Token not yet unlocked', { unlockTime: NOW + 1 }, '1', '9'],
])('%s can not be sent, without a word', (_, token, amount, balance) =>
  expect(judge(token, amount, balance)).toEqual({ canSend: false, issue: null }),
);

test('a Token is good until its end and from its unlocking on', () =>
  expect(judge({ expiryTime: NOW + 1, unlockTime: NOW }, '1').canSend).toBe(true));
