/*
 * Checks the limits of the stepper, the order in which faults are reported, and the shortened
 * address, all through plain calls without a mock.
 */
import {
  findContactFault,
  findSettingsFault,
  lowerThreshold,
  raiseThreshold,
  shortAddress,
} from './recoveryRules';

/**
 * "0x" and forty hex digits in mixed case, 42 characters in all.
 */
const address = `0x${'aB'.repeat(20)}`;

// Without contacts the limit is ten. In the row 5, 4, 4 the limit pulls a threshold down that had
// been left too high.
test.each([
  [9, 0, 10],
  [10, 0, 10],
  [2, 1, 1],
  [5, 4, 4],
  [2, 4, 3],
])('plus leads from %d with %d contacts to %d', (threshold, contacts, next) =>
  expect(raiseThreshold(threshold, contacts)).toBe(next),
);

test('minus stops at two', () => expect([3, 2, 1].map(lowerThreshold)).toEqual([2, 2, 2]));

test.each([
  [2, 2, 'recovery.minContactsRequired'],
  [1, 3, 'recovery.minThreshold'],
  [5, 4, 'recovery.thresholdExceed'],
  [3, 3, undefined],
])('%d of %d contacts: %s', (threshold, contacts, fault) =>
  expect(findSettingsFault(threshold, contacts)).toBe(fault),
);

// One character too few at the front, or one too many at the end, spoils the address.
test.each([
  ['', '', 'recovery.inputAddress'],
  [address, '', 'recovery.inputNickname'],
  [address.slice(1), 'Ada', 'recovery.invalidAddress'],
  [`${address}0`, 'Ada', 'recovery.invalidAddress'],
  [address, 'Ada', undefined],
])('"%s" called "%s": %s', (typed, nickname, fault) =>
  expect(findContactFault(typed, nickname)).toBe(fault),
);

test('an address keeps its ends', () => expect(shortAddress(address)).toBe('0xaBaBaB...aBaBaB'));
