/*
 * Checks how a page's opening parameters are read, whom a personal link lets in, and which airdrop
 * the page offers. The cases pass through `readOpenedToken` first and only then reach `isMeantFor`
 * or `isTheOpened`, so reading and judging are tested together.
 */
import { isMeantFor, isTheOpened, readOpenedToken } from './openedToken';
import { CARD_ADDRESS, testCard } from './card.testing';

describe('a page opened for one person', () => {
  // The same wallet is written in lower case here and in upper case in the target: addresses must
  // match regardless of case.
  const session = { userId: 'ada', walletAddress: `0x${'cd'.repeat(20)}` };
  const target = {
    address: CARD_ADDRESS,
    source: 'personal',
    expectedUserId: 'ada',
    expectedWallet: `0x${'CD'.repeat(20)}`,
    expectedRevision: '7',
  };

  test('is meant for them alone, also after their token was renewed', () => {
    expect(isMeantFor(readOpenedToken(target), session)).toBe(true);
    expect(isMeantFor(readOpenedToken({ ...target, expectedRevision: '8' }), session)).toBe(true);
    expect(isMeantFor(readOpenedToken(target), null)).toBe(false);
  });

  // Each case spoils a single parameter of a valid target. User ids are compared exactly, so "Ada"
  // isn't "ada", and "07" fails because a revision has no leading zero.
  test.each([
    { source: '' },
    { source: 'merchant' },
    { address: 'cafe' },
    { expectedUserId: 'Ada' },
    { expectedWallet: undefined },
    { expectedRevision: '07' },
    { expectedRevision: '-1' },
    { expectedRevision: undefined },
  ])('is closed with %j', (changes) => {
    expect(isMeantFor(readOpenedToken({ ...target, ...changes }), session)).toBe(false);
  });

  test('shows only what the personal wallet holds', () => {
    const merchants = testCard({ source: { type: 'MERCHANT', contextId: 'cafe' } });
    expect(isTheOpened(readOpenedToken(target), testCard())).toBe(true);
    expect(isTheOpened(readOpenedToken(target), merchants)).toBe(false);
    // No `source`, so no personal target: a merchant's Token passes on its address alone.
    expect(isTheOpened(readOpenedToken({ address: CARD_ADDRESS.toUpperCase() }), merchants)).toBe(
      true,
    );
  });
});

test.each([
  [{ address: CARD_ADDRESS }, 'any'],
  [{ address: CARD_ADDRESS, merchantId: 'cafe' }, 'any'],
  [
    { address: CARD_ADDRESS, merchantId: 'cafe', airdropTaskId: 'cake' },
    { id: 'cake', merchantId: 'cafe' },
  ],
  [{ address: CARD_ADDRESS, airdropTaskId: 'cake' }, 'none'],
  [
    { address: CARD_ADDRESS, merchantId: 'cafe', airdropTaskId: 'cake', source: 'personal' },
    'none',
  ],
])('opened with %j, the page offers this airdrop: %j', (parameters, airdrop) => {
  expect(readOpenedToken(parameters).airdrop).toEqual(airdrop);
});
