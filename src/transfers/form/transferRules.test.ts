/*
 * Pins down the rules of the transfer form as tables: which amounts a card accepts, how numbers
 * and addresses read, who is paid, which cards are offered and how the amount follows the form.
 * Cards are built from test holdings through the real mapping, so its defaults are tested along
 * with the rules. The last block replays a person's steps through followInputs, handing the state
 * of one step to the next, as the hook does between renders.
 */
import { nowInSeconds } from '@/tokens/nowInSeconds';
import { testHolding } from '@/tokens/holding.testing';

import {
  amountGranularityIssue,
  fitsWalletPrecision,
  formatRequestedBaseUnits,
} from './amountRules';
import { isPositiveUint256 } from './isPositiveUint256';
import { type AmountInputs, followInputs, NO_AMOUNT } from './followInputs';
import { groupPayableCards, listTransferCards } from './listTransferCards';
import { type RecipientInfo, resolveRecipientMerchant, shortAddress } from './recipientRules';
import { isExpired, mapEffectiveAssetToCard } from './transferCard';

/**
 * 64 hex digits of f are 256 set bits, so this is 2^256 - 1, the largest uint256.
 */
const MAX = BigInt(`0x${'f'.repeat(64)}`);
const cardOf = (token: Parameters<typeof testHolding>[0] = {}) =>
  mapEffectiveAssetToCard(testHolding(token));

// A usage price goes before a face value: 5 is twice 2.50 and passes, though it is no multiple of
// 4. A ticket needs a whole number even where the amount equals its price. A price of '0' or ''
// still counts as a price, and no amount fits it, while an empty or unreadable amount raises no
// issue here.
test.each([
  ['a coupon', { tokenType: 'COUPON' }, '2.00', null],
  ['a coupon', { tokenType: 'COUPON' }, '2.5', 'WHOLE_UNIT'],
  ['a ticket at 1.50', { tokenType: 'TICKET', usagePrice: '1.50' }, '1.5', 'WHOLE_UNIT'],
  ['a card at 2.50 a use', { usagePrice: '2.50', faceValue: '4' }, '5', null],
  ['a card at 2.50 a use', { usagePrice: '2.50' }, '6', 'USAGE_PRICE_MULTIPLE'],
  ['a card at 2.50 a use', { usagePrice: '2.50' }, '', null],
  ['a card at nothing a use', { usagePrice: '0' }, '5', 'USAGE_PRICE_MULTIPLE'],
  ['a card whose price is missing', { usagePrice: '' }, '5', 'USAGE_PRICE_MULTIPLE'],
  ['a card worth 10', { faceValue: '10' }, '25', 'FACE_VALUE_MULTIPLE'],
  ['a card worth 10', { faceValue: '10' }, '30', null],
  ['any card', {}, 'abc', null],
] as const)('%s (%j) pays %j: %s', (_, token, amount, issue) =>
  expect(amountGranularityIssue(cardOf({ token }), amount)).toBe(issue),
);

// The cents must come out as whole base units: 155 is 1.55, which one decimal can't express, while
// 150 is 1.5 and fits. The rows with 77 and 78 test the upper end. One cent with 77 decimals is
// 10^75 units, but 200 cents are 2 * 10^77, more than a uint256 holds (about 1.16 * 10^77). A
// fraction of a decimal is refused.
test.each([
  [150, 0, false],
  [200, 0, true],
  [150, 1, true],
  [155, 1, false],
  [155, 2, true],
  [1, 77, true],
  [200, 77, false],
  [100, 78, false],
  [100, 2.5, false],
])('%i cents fit a Token with %s decimals: %s', (cents, decimals, fits) =>
  expect(fitsWalletPrecision(BigInt(cents), decimals)).toBe(fits),
);

// Besides the range, the spelling counts: a leading zero or a plus sign is refused, though BigInt
// would read both.
test.each([
  [String(MAX), true],
  [String(MAX + 1n), false],
  ['0', false],
  ['01', false],
  ['+1', false],
])('the chain can hold %s: %s', (text, can) => expect(isPositiveUint256(text)).toBe(can));

// Zeros at the end are dropped and zeros in front filled in as needed: 5 with three decimals is
// 0.005, and 000120 with one is 12.0, which reads 12. The row with 18 decimals must not turn into
// the exponent form that a JavaScript number would give.
test.each([
  ['1500', 2, '15'],
  ['1505', 2, '15.05'],
  ['5', 3, '0.005'],
  ['1', 18, '0.000000000000000001'],
  ['000120', 1, '12'],
  ['42', 0, '42'],
])('%s with %i decimals reads %s', (units, decimals, text) =>
  expect(formatRequestedBaseUnits(units, decimals)).toBe(text),
);

test('a card is over a second after its expiry, or when the server says so', () => {
  const now = nowInSeconds();
  // isExpired reads the clock itself, a little later than this test did. The 60 seconds keep a
  // slow run from passing the expiry.
  expect([{}, { expiryTime: 0 }, { expiryTime: now + 60 }].some(isExpired)).toBe(false);
  expect([{ expiryTime: now - 1 }, { isExpired: true }].every(isExpired)).toBe(true);
});

test('an address is cut only when that makes it shorter', () => {
  // The limit is 6 + 4 + 3 dots = 13. A text of 13 characters would gain nothing from a cut, one
  // of 14 becomes 13 long.
  expect(shortAddress('1234567890123')).toBe('1234567890123');
  expect(shortAddress('12345678901234')).toBe('123456...1234');
});

/**
 * The cast lets a row leave out fields of an owner, such as the merchant's id below.
 */
const lookup = (owner: object) => ({ address: '0x01', owner }) as unknown as RecipientInfo;
const cafe = { id: 'cafe', name: 'Café' };

// A sub-wallet pays the merchant behind it, not the till itself. A merchant owner without merchant
// details falls back to its own id and label, but a sub-wallet whose merchant has no id gives
// null, since there is no one to name.
test.each([
  [{ type: 'USER', id: 'bob' }, null],
  [{ type: 'MERCHANT', id: 'owner', merchant: cafe }, cafe],
  [
    { type: 'MERCHANT', id: 'owner', label: 'Shop' },
    { id: 'owner', name: 'Shop' },
  ],
  [{ type: 'SUB_WALLET', id: 'till', subWallet: { merchant: cafe } }, cafe],
  [{ type: 'SUB_WALLET', id: 'till', subWallet: { merchant: { name: 'Café' } } }, null],
])('a payment to %j pays %j', (owner, merchant) =>
  expect(resolveRecipientMerchant(lookup(owner))).toEqual(merchant),
);

test('the recipient decides which cards are offered; those that cannot pay come last', () => {
  // Just the Tokens of 'cafe' are transferable here, and canRedeem is what later sets Closed apart
  // from Cup.
  const held = (name: string, merchantId: string, canRedeem = true) =>
    testHolding({
      token: { name, transferable: merchantId === 'cafe' },
      merchant: { ...testHolding().merchant, id: merchantId, name: merchantId },
      allowedActions: { canRedeem, canTransfer: true, canDistribute: false },
    });
  // Closed stands first, so the test fails if cards that can't pay aren't moved to the end.
  const assets = [held('Closed', 'cafe', false), held('Roll', 'bakery'), held('Cup', 'cafe')];
  const input = {
    assets,
    recipientInfo: null,
    recipientOrigin: 'EXPLICIT' as const,
    recipient: '',
  };
  const namesOf = (change: object) =>
    listTransferCards({ ...input, ...change }).map(({ name }) => name);

  const recipient = '0x01';
  // This owner has no merchant details, so its own id 'bakery' must match the merchant of Roll.
  const merchant = lookup({ type: 'MERCHANT', id: 'bakery', label: 'Bakery' });
  expect(namesOf({})).toEqual(['Cup', 'Roll', 'Closed']);
  // An address that was filled in as the issuer's default narrows nothing: the list is the same as
  // with no recipient.
  expect(namesOf({ recipient, recipientOrigin: 'DEFAULT_ISSUER' })).toEqual(namesOf({}));
  // For a named person it matters whether a Token is transferable, not whether it can be redeemed.
  // So Roll drops out, and Closed is no longer put last.
  expect(namesOf({ recipient })).toEqual(['Closed', 'Cup']);
  expect(namesOf({ recipient, recipientInfo: merchant })).toEqual(['Roll']);
  // A chat room has the same effect as a named recipient, even while the address is empty.
  expect(namesOf({ fromChatRoomId: '!room' })).toEqual(['Closed', 'Cup']);

  // The search ignores the space in front and the letter case. The group counts Closed as well, so
  // a card that can't pay can still be found.
  const groups = groupPayableCards(listTransferCards(input), ' CAF');
  expect(groups.map(({ merchantName, cards }) => [merchantName, cards.length])).toEqual([
    ['cafe', 2],
  ]);
});

describe('the amount follows the form', () => {
  // The link below spells this address 0xAA, so filling in works only if letter case is ignored.
  const a = cardOf({ token: { contractAddress: '0xaA' }, balance: '12.34' });
  const b = cardOf({ token: { contractAddress: '0xbb' }, balance: '0.00' });
  const perUse = cardOf({ token: { contractAddress: '0xcc', usagePrice: '2.50' } });
  const form: AmountInputs = {
    selectedCard: null,
    hasErc681Request: false,
    isValidErc681Request: false,
    isGift: false,
  };
  const link = {
    hasErc681Request: true,
    isValidErc681Request: true,
    initialContractAddress: '0xAA',
    requestedAmountBaseUnits: '1505',
  };
  // A step either changes what the form is given or is something the person enters: an amount or a
  // number of uses.
  type Step = Partial<AmountInputs> | { amount: string } | { payQuantity: number };

  // Replays the steps from an empty form and gives the final amount. After each step followInputs
  // runs again on a copy of the same inputs and must return the very same state object, so it has
  // to compare contents, not the wrapper.
  const amountAfter = (...steps: Step[]) =>
    steps.reduce(
      ({ inputs, state }, step) => {
        const next = 'amount' in step || 'payQuantity' in step ? inputs : { ...inputs, ...step };
        // An entry leaves the inputs object untouched, so identity tells the two kinds of step
        // apart. Entries are written straight into the state, as setAmount and setPayQuantity do.
        const isTyped = next === inputs;
        const typed = isTyped ? { ...state, ...(step as object) } : state;
        const followed = followInputs(typed, next);
        expect(followInputs(followed, { ...next })).toBe(followed); // else a screen draws for ever
        return { inputs: next, state: followed };
      },
      { inputs: form, state: followInputs(NO_AMOUNT, form) },
    ).state.amount;

  // Three uses at 2.50 make 7.5, and 1505 base units read 15.05. The gift that goes from a to b
  // and back runs through '12.34', '' and '12.34' again, so a card seen before is filled in like a
  // new one.
  test.each<[string, Step[], string]>([
    ['the first card keeps what was typed', [{ amount: '5' }, { selectedCard: a }], '5'],
    ['another card clears it', [{ selectedCard: a }, { amount: '5' }, { selectedCard: b }], ''],
    ['no card keeps it', [{ selectedCard: a }, { amount: '5' }, { selectedCard: null }], '5'],
    [
      'the same card in a new list keeps it',
      [{ selectedCard: a }, { amount: '5' }, { selectedCard: { ...a } }],
      '5',
    ],
    ['uses are counted', [{ selectedCard: perUse }, { payQuantity: 3 }], '7.5'],
    [
      'no uses cost nothing',
      [{ selectedCard: perUse }, { payQuantity: 3 }, { payQuantity: 0 }],
      '',
    ],
    [
      'another card is used anew',
      [{ selectedCard: perUse }, { payQuantity: 3 }, { selectedCard: a }, { selectedCard: perUse }],
      '',
    ],
    ['a link fills its card in', [link, { selectedCard: a }], '15.05'],
    ['a link keeps its amount', [link, { selectedCard: a }, { selectedCard: b }], '15.05'],
    ['a gift is the whole balance', [{ isGift: true }, { selectedCard: a }], '12.34'],
    ['an empty card fills nothing in', [{ isGift: true }, { selectedCard: b }], ''],
    [
      'a gift is filled in again after a change of card',
      [{ isGift: true }, { selectedCard: a }, { selectedCard: b }, { selectedCard: a }],
      '12.34',
    ],
  ])('%s', (_, steps, amount) => expect(amountAfter(...steps)).toBe(amount));
});
