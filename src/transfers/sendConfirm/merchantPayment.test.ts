/*
 * Tests the rules of a merchant payment as plain functions, without rendering the form. Small
 * builders make a payment that passes, and each case changes only the fields it is about, so the
 * result can be put down to them. The cases cover refusals, the finished order, uses and balances,
 * the choice of a card, and whose wallet an address is.
 */
import { testHolding } from '@/tokens/holding.testing';
import type { AddressOwner } from '@/services/api/types';

import { mapEffectiveAssetToCard, type TransferCard } from '../form/transferCard';
import { testCafe, testPeople } from '../payments.testing';
import { normalizeWalletTransferDraft } from '../walletIntents/normalizeWalletTransferDraft';
import { balanceAfter, countUses, judgeEntry } from './amountChecks';
import { checkPayment, type MerchantPayment } from './checkPayment';
import { listMerchantCards, selectCard } from './merchantCards';
import { resolveMerchantFromOwner } from './resolveMerchantFromOwner';

const { merchantId, walletAddress, tokenAddress } = testCafe;
const cafe = { id: merchantId, name: 'Café', logoUrl: '' };
/**
 * Names neither card nor amount, so both are left to the payer and the order carries no locks.
 */
const anyCode = { walletAddress, tokenAddress: '', amount: '' };

/**
 * Without canRedeem a holding can't pay a merchant, even though it can be transferred; the cases
 * below expect it to be BLOCKED.
 */
const allowedActions = { canRedeem: false, canTransfer: true, canDistribute: false };
/**
 * A source other than PERSONAL, which makes the availability OWN_WALLET when nothing else can pay.
 */
const till = { type: 'MERCHANT', contextId: 'till', merchantId: 'cafe' } as const;

/**
 * The changes go over the mapped card, so a test can set a field such as blockReason without
 * building a holding that leads to it.
 */
const cardOf = (changes: Partial<TransferCard> = {}): TransferCard => ({
  ...mapEffectiveAssetToCard(testHolding({ token: { contractAddress: tokenAddress } })),
  ...changes,
});

/** Alice pays the café 3.00 of her 10.00. */
const paymentOf = (changes: Partial<MerchantPayment> = {}): MerchantPayment => ({
  code: anyCode,
  sourceAddress: testPeople.alice.walletAddress,
  recipient: walletAddress,
  merchant: resolveMerchantFromOwner({
    type: 'MERCHANT',
    id: merchantId,
    walletAddress,
    merchant: cafe,
  }),
  card: cardOf(),
  amount: '3',
  ...changes,
});

// The rows follow the order of the checks in checkPayment, and some break two rules to pin that
// order down. Paying nothing also lacks a card, yet the amount is reported; the card that is not
// taken is asked for 11 of its 10.00, yet the block is reported. Half a piece is 3.00 at a face
// value of 2, where 300 % 200 leaves 100.
test.each<[string, Partial<MerchantPayment>, string]>([
  ['nobody', { recipient: '', merchant: null }, 'scan.invalidQRFormat'],
  ['somebody who is no merchant', { merchant: null, amount: '' }, 'scan.scanMerchantQR'],
  ['nothing', { amount: '0.00', card: null }, 'scan.invalidAmount'],
  ['without a card', { card: null }, 'scan.selectCardRequired'],
  ['with a broken price', { card: cardOf({ faceValue: '0' }) }, 'scan.invalidAmount'],
  [
    'with a card that is not taken',
    { card: cardOf({ blockReason: 'NOT_REDEEMABLE' }), amount: '11' },
    'send.cardNotRedeemableHint',
  ],
  ['too much', { amount: '10.01' }, 'scan.insufficientBalance'],
  [
    'with another card than asked for',
    { code: { ...anyCode, tokenAddress: walletAddress } },
    'scan.tokenMismatch',
  ],
  [
    'half a coupon',
    { card: cardOf({ type: 'COUPON' }), amount: '2.5' },
    'scan.integerAmountRequired',
  ],
  ['half a piece', { card: cardOf({ faceValue: '2' }) }, 'scan.faceValueMultipleRequired'],
  ['finer than the chain', { card: cardOf({ decimals: 0 }), amount: '1.5' }, 'scan.invalidAmount'],
])('paying %s is refused with its reason', (_, changes, message) => {
  // Only the message is compared; the fault's title is left open.
  expect(checkPayment(paymentOf(changes))).toMatchObject({ fault: { message } });
});

// Coupons have no price here, so their unit is the default of 100 cents. The last row locks the
// card as well, although its code names only the amount.
test.each<[string, Partial<MerchantPayment>, object]>([
  ['a chosen amount', {}, { amountCents: '300' }],
  ['coupons', { card: cardOf({ type: 'COUPON' }) }, { amountCents: '300', unitCents: '100' }],
  [
    'uses',
    { card: cardOf({ usagePrice: '2.50' }), amount: '5' },
    { amountCents: '500', unitCents: '250' },
  ],
  [
    'what the code asks for',
    { code: { ...anyCode, amount: '3.00' }, amount: '3.00' },
    { amountCents: '300', locks: { tokenAddress, amountCents: '300' } },
  ],
])('the order for %s names it exactly', (_, changes, expected) => {
  const checked = checkPayment(paymentOf(changes));
  // Narrows the result to a draft for the type checker, and names the fault if the payment was
  // refused.
  if (!('draft' in checked)) throw new Error(checked.fault.message);
  // toEqual treats undefined fields as absent, so rows without unitCents or locks pass, but an
  // unexpected value for either would fail.
  expect(normalizeWalletTransferDraft(checked.draft)).toEqual({
    kind: 'ORDER_PAYMENT',
    recipientOrigin: 'EXPLICIT',
    merchantId,
    sourceAddress: testPeople.alice.walletAddress,
    targetAddress: walletAddress,
    tokenAddress,
    ...expected,
  });
});

test('an amount that a price does not divide shows as no use and stops the payment', () => {
  const card = cardOf({ usagePrice: '3' });
  // 900 / 300 is 3 uses, and 400 leaves a remainder of 100, hence 0. A price of 0 must be caught
  // before the division, since a bigint remainder by zero throws.
  expect([countUses('9.00', '3'), countUses('4', '3'), countUses('4', '0')]).toEqual([3, 0, 0]);
  expect(judgeEntry(card, { amount: '4', isFixed: true, uses: 0 })).toMatchObject({
    isUsageMismatch: true,
    issue: { message: 'scan.faceValueMultipleRequired', values: { unit: '3' } },
    isPayable: false,
  });
  // An empty amount raises no fault of its own; the 0 uses alone stop the payment.
  expect(judgeEntry(card, { amount: '', isFixed: false, uses: 0 }).isPayable).toBe(false);
  expect(judgeEntry(card, { amount: '9', isFixed: false, uses: 3 }).isPayable).toBe(true);
});

test('the whole balance can be paid, and nothing is left', () => {
  // The balance check is strict: 1000 cents paid from 1000 is not over.
  expect(judgeEntry(cardOf(), { amount: '10', isFixed: false, uses: null }).isPayable).toBe(true);
  // A computed balance is formatted anew, as '0' or '7.5', while an empty amount returns the
  // card's own text '10.00' unchanged.
  expect(balanceAfter(cardOf(), '10')).toBe('0');
  expect(balanceAfter(cardOf(), '2.5')).toBe('7.5');
  expect(balanceAfter(cardOf(), '')).toBe('10.00');
});

test('the first card that can pay is selected, or only the one that the code names', () => {
  // Put first in the list on purpose, so the expected order shows that cards that can't pay move
  // to the end.
  const blocked = testHolding({
    token: { contractAddress: '0x0A' },
    allowedActions: { canRedeem: false, canTransfer: true, canDistribute: false },
  });
  const usable = testHolding({ token: { contractAddress: '0x0B' } });
  const { cards, availability } = listMerchantCards([blocked, usable], 'cafe', '');
  expect(availability).toBe('SOME');
  expect(cards.map((card) => card.contractAddress)).toEqual(['0x0B', '0x0A']);
  const select = (fixedToken: string, chosen = '') =>
    selectCard(cards, { fixedToken, chosen })?.contractAddress;
  // In turn: no wish takes the first payable card; a code matches despite its lower case; a code
  // that names the blocked card gets none and no substitute; a blocked choice of the payer falls
  // back to the first payable card.
  expect([select(''), select('0x0b'), select('0x0a'), select('', '0x0A')]).toEqual([
    '0x0B',
    '0x0B',
    undefined,
    '0x0B',
  ]);
});

// Each row gives the card that the code names, the changes to each holding, and the expected
// availability. A balance of '0.00' counts as not held, and an empty object stands for an
// unchanged, payable holding.
test.each([
  ['any card of the merchant', '', [], 'NO_CARDS'],
  ['any card, and none is taken', '', [{ allowedActions }], 'BLOCKED'],
  ['any card, and all lie in the till', '', [{ source: till }], 'OWN_WALLET'],
  ['a card that is held', '0x0a', [{}], 'SOME'],
  ['a card that is not taken', '0x0a', [{ allowedActions }], 'BLOCKED'],
  ['a card that is used up', '0x0a', [{ balance: '0.00' }], 'NOT_HELD'],
  ['a card that is not held', '0x0b', [{}], 'NOT_HELD'],
] as const)('a code asks for %s', (_, fixedToken, holdings, availability) => {
  // All holdings share the address '0x0A', so a code for '0x0b' finds none, and one for '0x0a'
  // matches only because case is ignored.
  const assets = holdings.map((holding) =>
    testHolding({ token: { contractAddress: '0x0A' }, ...holding }),
  );
  expect(listMerchantCards(assets, 'cafe', fixedToken).availability).toBe(availability);
});

// The type decides, not the presence of a merchant: a USER with a merchant record still gives
// null, as does a MERCHANT without one. The staff row has an empty label in its subWallet, so
// 'Till' must come from the owner's own label.
test.each<[string, Partial<AddressOwner>, object | null]>([
  ['a merchant', { type: 'MERCHANT', merchant: cafe }, { walletType: 'MASTER', walletLabel: '' }],
  [
    'its staff',
    { type: 'SUB_WALLET', label: 'Till', subWallet: { label: '', merchant: cafe, staff: [] } },
    { walletType: 'STAFF', walletLabel: 'Till' },
  ],
  ['a merchant without its record', { type: 'MERCHANT' }, null],
  ['a person', { type: 'USER', merchant: cafe }, null],
])('the wallet of %s is told apart', (_, owner, expected) => {
  // The cast is needed because the rows hold partial owners, some of them incomplete on purpose.
  const found = resolveMerchantFromOwner({ id: 'x', walletAddress, ...owner } as AddressOwner);
  if (expected) expect(found).toMatchObject({ merchantId, merchantName: 'Café', ...expected });
  else expect(found).toBeNull();
});
