/*
 * Renders the card with small variations of one sample Token and compares the texts that a pattern
 * finds, in order. An empty list of texts thus checks that nothing of that kind is shown.
 */
import { render, screen } from '@testing-library/react-native';

import { testHolding } from '@/tokens/holding.testing';
import type { AssetToken } from '@/services/api/types';

import { TokenBalanceCard } from './TokenBalanceCard';
import type { ListedToken } from './types';

/**
 * Only the Token is taken from the sample holding, so `balance` stays undefined unless a case sets
 * it.
 */
function show(balance: Partial<ListedToken>, token: Partial<AssetToken> = {}, compact = false) {
  const listed = { token: testHolding({ token }).token, ...balance };
  render(<TokenBalanceCard balance={listed} compact={compact} onPress={() => {}} />);
}

// A null balance counts as holding none, while a missing one says nothing at all. A count of 0
// holders is left out too.
test.each([
  [{ balance: '12.50' }, ['You hold 12.50']],
  [{ balance: '0.00', holderCount: 7 }, ['You hold none', '7 holders in total']],
  [{ balance: null }, ['You hold none']],
  [{ holderCount: 7 }, ['7 holders in total']],
  [{ holderCount: 0 }, []],
])('of %j it says %j', (balance, texts) => {
  show(balance);
  expect(screen.queryAllByText(/hold/).map((text) => text.props.children)).toEqual(texts);
});

// Times are in seconds: 1 is long past and 9e9 lies far in the future. Expiry wins over a lock,
// and the server's flag wins over a later time; an `expiryTime` of 0 means no expiry.
test.each<[Partial<AssetToken>, string[]]>([
  [{ expiryTime: 1, isExpired: false, unlockTime: 9e9 }, ['Expired']],
  [{ expiryTime: 9e9, isExpired: true }, ['Expired']],
  [{ expiryTime: 9e9, unlockTime: 9e9 }, ['Not yet active']],
  [{ expiryTime: 0, unlockTime: 1 }, []],
])('a Token with %j is shown as %j', (token, texts) => {
  show({ balance: '1' }, token);
  const badges = screen.queryAllByText(/^(Expired|Not yet active)$/);
  expect(badges.map((text) => text.props.children)).toEqual(texts);
});

// A rate of 0 still shows, but a balance of 0 hides the earnings. Earnings that are unknown appear
// as a dash.
test.each([
  [
    { annualRateBps: 5 },
    { balance: '1', cumulativeInterest: '0.10' },
    ['0.05% APR', 'My earnings 0.10'],
  ],
  [{ annualRateBps: 0 }, { balance: '0' }, ['0% APR']],
  [{}, { balance: '1' }, ['My earnings —']],
])('with %j and %j it shows the interest as %j', (token, balance, texts) => {
  show(balance, { ...token, interestEnabled: true });
  expect(screen.queryAllByText(/APR|earnings/).map((text) => text.props.children)).toEqual(texts);
});
