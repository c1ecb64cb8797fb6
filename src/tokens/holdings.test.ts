/*
 * Checks the exact comparison of amounts and the filters built on balances, expiry, unlock times
 * and rights. Holdings come from `testHolding`, so a row lists just what differs from an ordinary
 * one. The wallet filter is handed a fixed time, while the sending and paying filters read the
 * real clock.
 */
import { compareDisplayAmounts } from './compareDisplayAmounts';
import { isValidWalletToken } from './isValidWalletToken';
import { nowInSeconds } from './nowInSeconds';
import {
  getPaymentAssetsForMerchant,
  getSendableAssets,
  groupEffectiveAssetsByMerchant,
} from './selectAssets';
import { testHolding } from './holding.testing';

/**
 * Passed to `isValidWalletToken` as its second argument, so the rows about a single second don't
 * depend on when the test runs.
 */
const now = 1_800_000_000;
const anHour = 3600;

// The pair around 9007199254740992 differs by one beyond 2^53, where floating-point numbers would
// call them equal. Signs, exponents and letters don't match the pattern for plain decimals, so
// they count as 0.
test.each([
  ['1.50', '1.5', 0],
  ['10', '9.99', 1],
  [' 2 ', '2', 0],
  ['0.1', '0.09999999999999999999', 1],
  ['9007199254740992', '9007199254740993', -1],
  ['abc', '0', 0],
  ['-1', '0', 0],
  ['1e3', '0', 0],
])('%j against %j is %i', (a, b, order) => expect(compareDisplayAmounts(a, b)).toBe(order));

// Expiry is inclusive: at `now` the Token is already over, at `now + 1` it isn't. An `expiryTime`
// of 0 means that there is none.
test.each([
  ['one with a balance', { balance: '0.01' }, true],
  ['one without', { balance: '0.00' }, false],
  ['an amount with a separator', { balance: '1,000' }, false],
  ['no amount', { balance: '' }, false],
  ['not even that', { balance: undefined }, false],
  ['one that expires this second', { token: { expiryTime: now } }, false],
  ['one that expires in a second', { token: { expiryTime: now + 1 } }, true],
  ['one without an expiry', { token: { expiryTime: 0 } }, true],
  ['an expired one', { token: { isExpired: true, expiryTime: now + anHour } }, false],
  ['one that unlocks later', { token: { unlockTime: now + anHour } }, true],
])('the wallet lists %s: %j → %s', (_, holding, isListed) =>
  expect(isValidWalletToken(testHolding(holding), now)).toBe(isListed),
);

/**
 * `testHolding` replaces `allowedActions` whole, so a row spreads this and turns off a single
 * right.
 */
const may = { canRedeem: true, canTransfer: true, canDistribute: true };

// The last column tells two cases apart: null is a Token that can pay, undefined one that isn't
// listed for the merchant at all. Unlock times lie far ahead, because these filters ask the real
// clock.
test.each([
  ['an ordinary one', {}, true, null],
  ['one past its expiry that the server lets pass', { token: { expiryTime: 1 } }, true, null],
  ['an expired one', { token: { isExpired: true } }, false, undefined],
  ['one that unlocks later', { token: { unlockTime: 5_000_000_000 } }, false, undefined],
  ['a spent one', { balance: '0.00' }, false, undefined],
  ["a shop's", { source: { type: 'MERCHANT', contextId: 'cafe' } as const }, false, undefined],
  ['one that stays with its holder', { token: { transferable: false } }, false, null],
  ['one not to be sent', { allowedActions: { ...may, canTransfer: false } }, false, null],
  ['one not redeemed', { allowedActions: { ...may, canRedeem: false } }, true, 'NOT_REDEEMABLE'],
  ['one with unknown rights', { allowedActions: undefined }, false, 'NOT_REDEEMABLE'],
])('%s can be sent, can pay its merchant', (_, holding, isSendable, blockReason) => {
  const assets = [testHolding(holding)];
  expect(getSendableAssets(assets)).toHaveLength(isSendable ? 1 : 0);
  expect(getPaymentAssetsForMerchant(assets, 'cafe')[0]?.blockReason).toBe(blockReason);
  expect(getPaymentAssetsForMerchant(assets, 'bakery')).toEqual([]);
});

// The clock may move on between the two calls, but only past the unlock time, so the result stays
// the same.
test('a Token can be spent from the second in which it unlocks', () => {
  const asset = testHolding({ token: { unlockTime: nowInSeconds() } });
  expect(getSendableAssets([asset])).toEqual([asset]);
});

test('holdings are grouped by merchant in the order in which they come', () => {
  const { merchant } = testHolding();
  const from = (id: string, balance: string) =>
    testHolding({ merchant: { ...merchant, id }, balance });
  const groups = groupEffectiveAssetsByMerchant([from('b', '1'), from('a', '2'), from('b', '3')]);
  expect(
    groups.map((group) => [group.merchant.id, group.tokenBalances.map((b) => b.balance)]),
  ).toEqual([
    ['b', ['1', '3']],
    ['a', ['2']],
  ]);
});
