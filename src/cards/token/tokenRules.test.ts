/*
 * Checks the rules for a Token against a fixed clock: what can be done with it, which bonus rate
 * it shows and which pictures stand at the top. The cases start from one test card and change only
 * the fields they are about, so a failing case points at the rule behind those fields.
 */
import type { ConsumerAssetDetail } from '@/services/api/types';

import { CARD_ADDRESS, testCard } from './card.testing';
import { allowedOn, bonusRate, picturesOf } from './tokenRules';

/**
 * In milliseconds, while the times on a card are in seconds; hence the division by 1000 in the
 * cases below.
 */
const NOW = 1_800_000_000_000;
const everything = { remove: true, pay: true, send: true };
const nothing = { remove: false, pay: false, send: false };

// The same second counts differently for the two times: a Token that expires at NOW is over, one
// that unlocks at NOW is open. Without allowedActions neither canRedeem nor canTransfer is true,
// so paying and sending fall away, while removing asks only for a usable Token from a PERSONAL
// source.
test.each<[string, Partial<ConsumerAssetDetail>, typeof everything]>([
  ['as it is', {}, everything],
  ['used up', { balance: '0.00' }, nothing],
  ['expired by word of the server', { isExpired: true, expiryTime: 0 }, nothing],
  ['expired this second', { expiryTime: NOW / 1000 }, nothing],
  ['good for another second', { expiryTime: NOW / 1000 + 1 }, everything],
  ['locked for another second', { unlockTime: NOW / 1000 + 1 }, nothing],
  ['open since this second', { unlockTime: NOW / 1000 }, everything],
  ['bound to its holder', { transferable: false }, { ...everything, send: false }],
  ['without any word on rights', { allowedActions: undefined }, { ...nothing, remove: true }],
  [
    'held by a merchant',
    { source: { type: 'MERCHANT', contextId: 'cafe' } },
    { ...everything, remove: false },
  ],
])('what can be done with a Token %s', (_, changes, allowed) => {
  expect(allowedOn(testCard(changes), { isForOneSession: false, now: NOW })).toEqual(allowed);
});

test('a page for one session lets nobody spend the Token', () => {
  const allowed = allowedOn(testCard(), { isForOneSession: true, now: NOW });
  expect(allowed).toEqual({ ...nothing, remove: true });
});

// 365 / 100 gives 3.65 percent. A rate of zero gives undefined and not 0, so there is no rate to
// show.
test('only credit that earns a bonus shows its rate', () => {
  const earning = { interestEnabled: true, annualRateBps: 365 };
  expect(bonusRate(testCard(earning))).toBe(3.65);
  expect(bonusRate(testCard({ ...earning, annualRateBps: 0 }))).toBeUndefined();
  expect(bonusRate(testCard({ ...earning, tokenType: 'GIFT_CARD' }))).toBeUndefined();
});

// sortOrder runs against the list: picture 11 has order 1 and comes first, picture 3 has order 9
// and is the last of the nine. The Token's own picture isn't added to them.
test('the first nine pictures stand in their order, else the one of the Token', () => {
  const contentImages = Array.from({ length: 12 }, (_, at) => ({
    id: String(at),
    url: `/${at}`,
    sortOrder: 12 - at,
  }));
  const shown = picturesOf(testCard({ contentImages, imageUrl: '/own' })).map(({ url }) => url);
  expect(shown).toEqual(['/11', '/10', '/9', '/8', '/7', '/6', '/5', '/4', '/3']);
  expect(picturesOf(testCard({ imageUrl: '/own' }))).toEqual([
    { id: CARD_ADDRESS, url: '/own', sortOrder: 0 },
  ]);
  expect(picturesOf(testCard())).toEqual([]);
});
