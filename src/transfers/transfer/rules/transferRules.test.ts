/*
 * Runs the transfer rules together, with no screen or server: route parameters are read into a
 * route, a card is chosen for it, and the filled-in form is judged and drafted. The cards come
 * from `cardOf`, the forms from `transferOf`, and each table row states just what differs from
 * those defaults. The expected values therefore depend on the defaults, so a change to them can
 * shift many rows at once.
 */
import { testHolding } from '@/tokens/holding.testing';
import type { AssetToken } from '@/services/api/types';

import { mapEffectiveAssetToCard, type TransferCard } from '../../form/transferCard';
import { testAddress } from '../../payments.testing';
import { chooseCard, isTokenMissing } from '../cards/chooseCard';
import { draftTransfer } from './draftTransfer';
import { findFault, isComplete, type Transfer } from './judgeTransfer';
import { readTransferRoute } from './transferRoute';

const [cup, cake, wallet, bob] = [1, 2, 3, 4].map(testAddress) as [string, string, string, string];
/**
 * Fields in `token` go through the real mapping, while `change` is laid over the finished card.
 * Use `change` for what a test sets on the card itself, such as `blockReason` or `merchantId`.
 */
const cardOf = (contractAddress: string, token: Partial<AssetToken> = {}, change = {}) => ({
  ...mapEffectiveAssetToCard(testHolding({ token: { contractAddress, ...token } })),
  ...change,
});

/**
 * The address is in upper-case hex with its `0x` prefix put back, so it differs from the card's
 * own spelling. The rows that find the cup by this link thus also prove that case is ignored.
 */
const link = {
  recipient: bob,
  contractAddress: cup.toUpperCase().replace('0X', '0x'),
  requestedAmountBaseUnits: '500',
  chainId: '1142',
};

// Each row breaks one of the four conditions of a valid link. An amount of '0' is still non-empty
// text, so the request exists and is marked invalid instead of being left out.
test.each([
  ['a link', {}, true],
  ['a link for another chain', { chainId: '1' }, false],
  ['a link without a chain', { chainId: undefined }, false],
  ['a link for nothing', { requestedAmountBaseUnits: '0' }, false],
  ['a link to no address', { recipient: 'bob' }, false],
])('%s can be paid: %s', (_, change, isValid) =>
  expect(readTransferRoute({ ...link, ...change }).request?.isValid).toBe(isValid),
);

test('a gift needs a chat', () => {
  // Without a room id there is no chat object at all, so the gift flag has nowhere to go.
  expect(readTransferRoute({ gift: '1' }).chat).toBeUndefined();
  expect(readTransferRoute({ gift: '1', fromChatRoomId: '!a' }).chat?.isGift).toBe(true);
});

describe('the card that pays', () => {
  // The blocked card stands first on purpose: a rule that just took the head of the list would
  // fail the first row.
  const [blocked, first, second] = [
    cardOf(testAddress(9), {}, { blockReason: 'NOT_REDEEMABLE' }),
    cardOf(cake),
    cardOf(cup),
  ] as const;
  const cards = [blocked, first, second];

  // `toBe` compares identity, so the answer must be the entry of `cards`, not the chosen copy: a
  // fresh `cardOf(cup)` has to come back as `second`. The rows also fix the precedence: a link
  // beats the person's choice, and that choice beats the Token that the page was opened for.
  test.each([
    ['the first that can', {}, null, first],
    ['the one that the page was opened for', { contractAddress: cup }, null, second],
    ['the same though it is blocked', { contractAddress: testAddress(9) }, null, blocked],
    ['none for a link to a blocked one', { ...link, contractAddress: testAddress(9) }, null, null],
    [
      'none for a blocked one after a change of wallet',
      { contractAddress: testAddress(9), sourceSwitch: '1' },
      null,
      null,
    ],
    ['the one that was chosen', { contractAddress: cup }, first, first],
    ['a newer entry of the same Token', {}, cardOf(cup), second],
    ['another one when it is gone', {}, cardOf(bob), first],
    ['none from another wallet', { contractAddress: bob, sourceSwitch: '1' }, null, null],
    ['the one of a link, whatever was chosen', link, first, second],
    ['none for a bad link', { ...link, chainId: '1' }, first, null],
    ['none for a link to a missing Token', { ...link, contractAddress: bob }, first, null],
  ])('is %s', (_, parameters, chosen, expected) =>
    expect(chooseCard(cards, chosen, readTransferRoute(parameters))).toBe(expected),
  );

  // A bad link counts as missing even though its Token is in the list. After a change of wallet,
  // choosing another card ends the missing state; a plain page for an absent Token doesn't report
  // it here.
  test.each([
    ['a link for a Token that is there', link, second, false],
    ['a link for one that is not', { ...link, contractAddress: bob }, null, true],
    ['a bad link', { ...link, chainId: '1' }, null, true],
    ['another wallet without it', { contractAddress: bob, sourceSwitch: '1' }, null, true],
    [
      'the same once another card is chosen',
      { contractAddress: bob, sourceSwitch: '1' },
      first,
      false,
    ],
    ['a page for a Token that is not there', { contractAddress: bob }, first, false],
  ])('%s: missing is %s', (_, parameters, card, expected) =>
    expect(isTokenMissing(cards, card, readTransferRoute(parameters))).toBe(expected),
  );
});

/** Ten cups for Bob, and what the test changes of it. */
function transferOf({ card = cardOf(cup), parameters = {}, ...change }: Change = {}): Transfer {
  // `change` is spread last, so a row can set `cards` apart from `card`, as the one for a card no
  // longer offered does. The default for `card` applies to undefined only; an explicit null stays
  // null and empties the list. The route keeps Bob as recipient even when a row changes the
  // form's.
  return {
    route: readTransferRoute({ recipient: bob, ...parameters }),
    cards: card ? [card] : [],
    card,
    amount: '10.00',
    recipient: bob,
    origin: 'EXPLICIT',
    lookup: { phase: 'found', info: { address: bob } },
    merchant: null,
    ...change,
  };
}
type Change = Partial<Transfer> & { parameters?: Parameters<typeof readTransferRoute>[0] };

const chat = { fromChatRoomId: '!a', peerUserId: 'bob' };
/**
 * A Token field, so it reaches the expiry check through the mapping.
 */
const past = { expiryTime: 1 };

// Several rows carry a second, later fault to pin the order of the checks: the old card is also
// blocked, and the blocked card has no recipient. With no decimals, 0.50 is refused outside a chat
// but passes within one, where the wallet's precision isn't checked.
test.each<[string, Change, string | undefined]>([
  ['nothing', {}, undefined],
  ['no card before all else', { card: null, amount: '' }, 'send.noCard'],
  ['a card that is no longer offered', { cards: [cardOf(cake)] }, 'send.noCard'],
  [
    'an old card',
    { card: cardOf(cup, past, { blockReason: 'NOT_REDEEMABLE' }) },
    'send.cardExpiredHint',
  ],
  [
    'a blocked card',
    { card: cardOf(cup, {}, { blockReason: 'NOT_REDEEMABLE' }), recipient: '' },
    'send.cardNotRedeemableHint',
  ],
  ['a recipient who is none', { recipient: 'bob', amount: '' }, 'send.invalidAddress'],
  [
    'another recipient than the friend',
    { recipient: wallet, parameters: chat },
    'directTransfer.recipientMismatch',
  ],
  [
    'a failed lookup',
    { lookup: { phase: 'failed', info: null }, amount: '' },
    'send.recipientLookupFailed',
  ],
  ['no amount', { amount: '0.00' }, 'scan.invalidAmount'],
  ['too much', { amount: '10.01' }, 'scan.insufficientBalance'],
  [
    'more than the chain can tell',
    { card: cardOf(cup, { decimals: 0 }), amount: '0.50' },
    'scan.invalidAmount',
  ],
  [
    'the same in a chat',
    { card: cardOf(cup, { decimals: 0 }), amount: '0.50', parameters: chat },
    undefined,
  ],
  [
    'half a coupon',
    { card: cardOf(cup, { tokenType: 'COUPON' }), amount: '0.50' },
    'scan.integerAmountRequired',
  ],
])('what stands in the way: %s', (_, change, message) => {
  const transfer = transferOf(change);
  // `findFault` gives null when nothing is wrong; `?.` turns that into the undefined of the rows.
  expect(findFault(transfer)?.message).toBe(message);
  // Checked in this direction only. A lookup that is still running is no fault, yet it keeps the
  // form from being complete.
  if (!message) expect(isComplete(transfer)).toBe(true);
});

describe('the payment from the wallet', () => {
  const cafe = { id: '00000000-0000-4000-8000-000000000001', name: 'Café' };
  // A merchant can be paid only with a card that has the same merchant id, so the café's id is
  // laid over the mapped card.
  const ofCafe = (change: Partial<TransferCard> = {}) =>
    cardOf(cup, {}, { merchantId: cafe.id, ...change });

  // '10.00' becomes 1000 cents, and a face value of '5' a unit of 500. The last three rows give
  // null because the card belongs to another merchant, nobody chose the recipient, or the card
  // isn't from the personal wallet.
  test.each<[string, Change, object | null]>([
    ['a person', {}, { kind: 'TRANSFER', targetAddress: bob, amountCents: '1000' }],
    [
      'a merchant',
      { merchant: cafe, card: ofCafe({ faceValue: '5' }) },
      { kind: 'ORDER_PAYMENT', merchantId: cafe.id, unitCents: '500' },
    ],
    ['a merchant with a card of another', { merchant: cafe }, null],
    ['nobody, without a merchant', { origin: 'DEFAULT_ISSUER' }, null],
    ['from a merchant’s wallet', { card: ofCafe({ contextId: 'merchant:1' }) }, null],
  ])('to %s', (_, change, expected) => {
    const draft = draftTransfer(transferOf(change), wallet);
    if (expected) expect(draft).toMatchObject(expected);
    else expect(draft).toBeNull();
  });

  test('holds to the link that asked for it', () => {
    // 1000 base units agree with the default amount of 10.00, so the draft is made and keeps the
    // link's figure in its locks.
    const parameters = { ...link, requestedAmountBaseUnits: '1000' };
    expect(draftTransfer(transferOf({ parameters }), wallet)?.locks).toMatchObject({
      amountBaseUnits: '1000',
    });
    // 9 makes 900 cents, which no longer fits the link. The call is wrapped in a function because
    // the error is thrown at once, before `expect` could receive a value.
    expect(() => draftTransfer(transferOf({ parameters, amount: '9' }), wallet)).toThrow(
      'LOCK_MISMATCH',
    );
  });
});
