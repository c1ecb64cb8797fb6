/*
 * Checks the order, grouping and filtering of `listHomeAssets` by turning its rows into one
 * readable string. Each case changes a few fields of a plain choice, runs it over the same held
 * and favourite Tokens and compares the text. The balances, months and types of these Tokens are
 * picked so that the cases cut or order them differently.
 */
import { testHolding } from '@/tokens/holding.testing';
import type { AssetToken, EffectiveAsset } from '@/services/api/types';

import { type AssetChoice, listHomeAssets } from './listHomeAssets';

/**
 * Filters nothing and leaves the list flat, so a case names only what it is about.
 * `getFirstLetter` is left out, which the type allows.
 */
const plain: AssetChoice = {
  searchQuery: '',
  assetCategory: 'ALL',
  receivedGiftsOnly: false,
  compactAssets: false,
  assetSort: 'amount',
  hiddenIds: new Set(),
};

/** A Token named "issuer/name". The later in the year it moved, the higher `month`. */
function holding(path: string, balance: string, month = 1, token: Partial<AssetToken> = {}) {
  // The issuer's name doubles as its id, which is why `hiddenIds` can name "cafe". The whole path
  // goes into the address, so the same path always means the same Token.
  const [issuer = '', name = ''] = path.split('/');
  return testHolding({
    merchant: { ...testHolding().merchant, id: issuer, name: issuer },
    balance,
    lastActivityAt: `2026-${String(month).padStart(2, '0')}-01T00:00:00.000Z`,
    token: { name, contractAddress: `0x${path}`, ...token },
  });
}

/**
 * Five, one more than a compact list keeps. By month they run cake, pass, voucher, espresso,
 * greeting, so compact mode drops the greeting and BOOKS falls from 2 to 1. The balances 9.00 and
 * 10.00 would change places if they were compared as text.
 */
const held = [
  holding('cafe/espresso', '9.00', 2),
  holding('cafe/cake', '10.00', 5),
  holding('gym/pass', '2', 4, { tokenType: 'TICKET' }),
  holding('books/voucher', '1', 3),
  holding('books/greeting', '3', 1, { tokenType: 'GREETING' }),
];
/**
 * Rows keep this order, as `listHomeAssets` filters favourites but doesn't sort them.
 */
const favorites = [holding('spa/massage', '0'), holding('cafe/tea', '0')];

/** As somebody reads the list: issuers in capitals, the heading of the favourites as a star. */
function read(choice: Partial<AssetChoice>, assets: EffectiveAsset[] = held) {
  const { rows } = listHomeAssets(assets, favorites, { ...plain, ...choice });
  return rows
    .map((row) => {
      // "issued" and "token" rows read alike; only the capitals and the star show the structure.
      if (row.kind === 'favorites') return '*';
      if (row.kind !== 'issuer') return row.asset.token.name;
      return `${row.merchant.name.toUpperCase()}:${row.tokenCount}`;
    })
    .join(' ');
}

test.each<[string, Partial<AssetChoice>, string]>([
  ['by amount', {}, 'cake espresso greeting pass voucher massage tea'],
  ['by name', { assetSort: 'alpha' }, 'cake espresso greeting pass voucher massage tea'],
  ['by activity', { assetSort: 'recent' }, 'cake pass voucher espresso greeting massage tea'],
  [
    'by issuer',
    { assetSort: 'issuer' },
    'CAFE:2 cake espresso GYM:1 pass BOOKS:2 greeting voucher * massage tea',
  ],
  ['flyers', { assetCategory: 'TICKET' }, 'greeting pass'],
  ['received gifts', { receivedGiftsOnly: true }, 'cake espresso greeting pass voucher'],
  ['a Token’s name', { searchQuery: ' CAKE ' }, 'cake'],
  ['an issuer’s name', { searchQuery: 'cafe' }, 'cake espresso tea'],
  [
    'a Token that brings its issuer’s others',
    { searchQuery: 'cake', assetSort: 'issuer' },
    'CAFE:2 cake espresso',
  ],
  [
    'favourites of a hidden issuer stay away, held Tokens don’t',
    { hiddenIds: new Set(['cafe']) },
    'cake espresso greeting pass voucher massage',
  ],
  [
    'compact',
    { compactAssets: true, assetSort: 'issuer' },
    'CAFE:2 cake espresso GYM:1 pass BOOKS:1 voucher * massage tea',
  ],
  ['compact but searching', { compactAssets: true, searchQuery: 'greet' }, 'greeting'],
])('%s', (_, choice, list) => expect(read(choice)).toBe(list));

test('a Token without a name stands last, and in the way of no search', () => {
  const nameless = holding('cafe/', '99', 1, { name: undefined });
  const assets = [nameless, ...held];
  // The two spaces are the nameless Token: `join` writes undefined as an empty word, between the
  // last held Token and the first favourite.
  expect(read({ assetSort: 'alpha' }, assets)).toMatch(/^cake .* voucher  massage tea$/);
  expect(read({ searchQuery: 'pass' }, assets)).toBe('pass');
});

test('four Tokens are few enough to show', () => {
  // Without the greeting's or any other cut there is no star either, since a flat list has that
  // heading only when it is compact.
  expect(read({ compactAssets: true }, held.slice(1))).toBe(
    'cake greeting pass voucher massage tea',
  );
});

test('a favourite that was just bought is listed once', () => {
  // The favourite tea has the same address as the held one and gives way to it, so tea comes
  // first, among the held.
  expect(read({}, [holding('cafe/tea', '5')])).toBe('tea massage');
});
