/*
 * Checks how feed entries are gathered into groups and which airdrop a group then offers. Small
 * builders fill in just the fields that the grouping and the choice read.
 */
import { testHolding } from '@/tokens/holding.testing';
import type { MerchantAirdrop, MerchantFeedEntry } from '@/services/api/types';

import { chooseAirdrop, groupFeed } from './feedGroups';

const entry = (given: object) =>
  ({ kind: 'AIRDROP', createdAt: '2026-06-01', ...given }) as MerchantFeedEntry;
const airdrop = (id: string, tokenAddress?: string, more?: Partial<MerchantAirdrop>) => ({
  airdrop: { id, tokenAddress, ...more } as MerchantAirdrop,
});

test('gathers what happened to one Token, whichever address it had', () => {
  // Entry 3 ties 0xold to 'cup', so entry 1 joins that group although it comes earlier and has no
  // logical id. 0xB and 0xb meet in lower case, and entry 4, without any address, stands alone
  // under its kind and id.
  const groups = groupFeed(
    [
      entry(airdrop('1', '0xOLD')),
      entry({ ...airdrop('2', '0xB'), createdAt: '2026-06-02' }),
      entry({ ...airdrop('3', '0xold'), logicalTokenId: 'cup' }),
      entry(airdrop('4')),
      entry({ ...airdrop('5', '0xNEW'), logicalTokenId: 'cup', assetAddress: '0xNEW' }),
      entry({ kind: 'TOKEN', token: testHolding({ token: { contractAddress: '0xb' } }).token }),
    ],
    new Map([['0xnew', testHolding({ balance: '7' })]]),
  );
  // Tells a card without a balance, 'unknown', from no card at all, undefined.
  const texts = groups.map(({ key, address, airdrops, card }) => [
    key,
    address,
    airdrops.map(({ id }) => id).join(' '),
    card && (card.balance ?? 'unknown'),
  ]);
  expect(texts).toEqual([
    ['cup', '0xNEW', '1 3 5', '7'],
    ['0xb', '0xb', '2', 'unknown'],
    ['AIRDROP-4', undefined, '4', undefined],
  ]);
});

test.each([
  ['EXPIRED CLAIMED CLAIMABLE', '2'],
  ['EXPIRED CLAIMED EXPIRED', '1'],
  ['EXPIRED EXPIRED', '0'],
])('of airdrops that are %s it offers number %s', (statuses, expected) => {
  // The ids are the positions in the list, so the expected number names the airdrop chosen.
  const entries = statuses
    .split(' ')
    .map((myStatus, id) =>
      entry(airdrop(String(id), '0xA', { myStatus: myStatus as MerchantAirdrop['myStatus'] })),
    );
  const [group] = groupFeed(entries, new Map());
  expect(chooseAirdrop(group!)?.id).toBe(expected);
});
