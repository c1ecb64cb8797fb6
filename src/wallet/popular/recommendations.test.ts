/*
 * Checks the pure functions that turn recommendation items into what the lists show: joining,
 * ranking, merging pages, placing the heading and choosing a picture. Two builders make small
 * valid items, and the tests vary only what matters to the rule at hand. Names repeat the address,
 * so an expectation can tell items apart by name.
 */
import type { RecommendationItem } from '@/services/api/types';

import {
  buildRecommendationRows,
  mergeRecommendationItems,
  projectRecommendedAssets,
  projectTrendingAssets,
  recommendationImageUrl,
} from './recommendations';

type Rank = RecommendationItem['rank'];

const token = (contractAddress: string, participantCount = 0, rank?: Rank): RecommendationItem => ({
  kind: 'token',
  rank,
  tags: [],
  token: {
    contractAddress,
    name: contractAddress,
    tokenType: 'COUPON',
    description: '',
    imageUrl: '',
    contentImages: [],
    participantCount,
  },
});
const airdrop = (id: string, tokenAddress: string, rank?: Rank): RecommendationItem => ({
  kind: 'airdrop',
  rank,
  tags: [],
  airdrop: {
    id,
    tokenAddress,
    tokenName: tokenAddress,
    tokenType: 'COUPON',
    description: '',
    imageUrl: '',
    contentImages: [],
    claimedCount: 0,
  },
});

test('a Token and its airdrop make one entry, in the place of the first', () => {
  const items = [
    airdrop('1', '0xA', 2),
    token('0xb'),
    token('0xa'),
    airdrop('2', '0xB'),
    airdrop('3', '0xb'),
  ];
  // Addresses are compared in lower case, so '0xA' and '0xa' meet. The token takes over the place
  // and the rank 2 of the airdrop that came before it, and airdrop 3 is dropped because 0xb
  // already carries airdrop 2.
  expect(projectRecommendedAssets(items)).toMatchObject([
    { kind: 'token', rank: 2, token: { contractAddress: '0xa' }, airdrop: { id: '1' } },
    { kind: 'token', token: { contractAddress: '0xb' }, airdrop: { id: '2' } },
  ]);
});

test('trending follows participation; without any, only what is tagged stays', () => {
  const tagged: RecommendationItem = { ...token('hot'), tags: ['HOT'] };
  const items = [tagged, token('quiet'), token('few', 1), token('many', 9), token('also few', 1)];
  // 'quiet' has neither participants nor the tag and falls out. The two with 1 participant keep
  // their input order, as the sort is stable, and 'hot' stays by its tag with 0, hence last.
  expect(projectTrendingAssets(items).map((item) => item.token?.name)).toEqual([
    'many',
    'few',
    'also few',
    'hot',
  ]);
});

test('a page that repeats items adds only the new ones, once', () => {
  const shown = [token('0xA', 1)];
  // '0xa' has the key of the shown '0xA', so the count stays 1 and the incoming 2 is ignored. The
  // second '0xb' meets the key that the first one has just added.
  const merged = mergeRecommendationItems(shown, [token('0xa', 2), token('0xb'), token('0xb')]);
  expect(merged.map((item) => item.token?.participantCount)).toEqual([1, 0]);
});

// Rank 0 has no scope, so for 0, 0, 2, 1 the heading goes above the third item, and the rank 1
// after it gets none of its own. A rank that is absent or out of range counts as global. The casts
// let in values that the type forbids.
test.each<[string | undefined, Rank[], string[]]>([
  [undefined, [0, 1], ['global', '-', '-']],
  ['REGIONAL', [0, 0, 2, 1], ['-', '-', 'country', '-', '-']],
  ['REGIONAL', [7 as Rank, 1], ['global', '-', '-']],
  ['REGIONAL', [undefined], ['global', '-']],
  ['REGIONAL', [null as unknown as Rank], ['global', '-']],
  ['REGIONAL', [0], ['-']],
])('a %s list of the ranks %j has one heading at most', (regionMode, ranks, expected) => {
  const rows = buildRecommendationRows(
    ranks.map((rank, index) => token(`${index}`, 0, rank)),
    regionMode,
  );
  expect(rows.map((row) => (row.kind === 'range' ? row.scope : '-'))).toEqual(expected);
});

// A picture counts only with an http or https scheme, in either case of letters. In the second row
// 'a' fails that test, so its wide cut is tried; in the third there is no wide cut, and the main
// picture is left.
test.each([
  ['the first picture of the content', [{ url: 'https://a' }], 'https://a'],
  ['its wide cut, where only that is on the web', [{ url: 'a', wideUrl: 'HTTP://b' }], 'HTTP://b'],
  ['the main picture, where none is', [{ url: 'a' }], 'main'],
])('a recommendation shows %s', (_, images, shown) => {
  const item = token('0xa');
  item.token!.imageUrl = 'main';
  item.token!.contentImages = images.map((image, sortOrder) => ({ id: 'i', sortOrder, ...image }));
  expect(recommendationImageUrl(item)).toBe(shown);
});
