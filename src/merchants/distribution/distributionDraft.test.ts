/*
 * Checks the rules for drafts and for the list of recent recipients: which amounts a token can
 * give, how a draft is put together, which stored values are accepted again, and how the list is
 * read, extended and searched. The tests share two small builders, whose addresses consist of one
 * repeated digit.
 */
import type { InventoryToken } from '@/services/api/types';

import {
  isDistributable,
  isRestorableDistributionDraft,
  makeDistributionDraft,
  matchingRecipients,
  type RecentRecipient,
  sanitizeRecentRecipients,
  withRecipient,
} from './distributionDraft';

/**
 * `address('a')` and `address('A')` differ in case alone. Several tests use the pair to show that
 * both count as the same wallet.
 */
const address = (digit: string) => `0x${digit.repeat(40)}`;
const recipient = (digit: string, more: Partial<RecentRecipient> = {}): RecentRecipient => ({
  walletAddress: address(digit),
  nickname: `N${digit}`,
  ...more,
});
const token = {
  name: 'Espresso Card',
  symbol: 'ESP',
  contractAddress: address('e'),
  walletBalance: '12.5',
  isExpired: false,
} as InventoryToken;

// The balance is 12.5. "12.50" is the same value and passes, while "12.51" is more than there is.
// The last case has a balance with three decimals, which is refused even though it would cover 1.
test.each([
  ['12.50', {}, true],
  ['12.51', {}, false],
  ['0.00', {}, false],
  ['much', {}, false],
  ['1', { isExpired: true }, false],
  ['1', { walletBalance: '12.505' }, false],
])('%s of a Token %j can be distributed: %s', (amount, state, expected) =>
  expect(isDistributable(amount, { ...token, ...state })).toBe(expected),
);

// The name is the nickname, else the username, else the address. A typed email wins over the one
// known from the recent recipients. Otherwise the known one is taken, found by the wallet although
// its address is written in the other case.
test.each([
  [' ada@example.test ', 'Ada', 'ada', 'Ada', 'ada@example.test'],
  [' @ada', 'Ada', 'ada', 'Ada', 'known@example.test'],
  ['ada', '', 'ada', 'ada', 'known@example.test'],
  ['0x…', '', '', address('A'), 'known@example.test'],
])('a draft for "%s" names the recipient', (typed, nickname, username, recipientName, email) => {
  const draft = makeDistributionDraft({
    token,
    amount: ' 5 ',
    typedRecipient: typed,
    found: { walletAddress: address('A'), nickname, username },
    recent: [recipient('b'), recipient('a', { email: 'known@example.test' })],
    idempotencyKey: 'k',
  });
  expect(draft).toMatchObject({
    recipientName,
    amount: '5',
    targetAddress: address('A'),
    recipient: { email },
  });
  // Drafts are stored as JSON, so a new one must still be accepted after that round trip.
  expect(isRestorableDistributionDraft(JSON.parse(JSON.stringify(draft)))).toBe(true);
});

/**
 * Each object below changes just one field of this draft. The amount has to be a text with no more
 * than two decimals, so both "1.005" and the number 5 are refused.
 */
const storedDraft = {
  targetAddress: address('a'),
  tokenAddress: address('b'),
  amount: '5',
  idempotencyKey: 'k',
};

test.each([
  null,
  'text',
  { ...storedDraft, targetAddress: '0x1' },
  { ...storedDraft, tokenAddress: undefined },
  { ...storedDraft, amount: '1.005' },
  { ...storedDraft, amount: 5 },
  { ...storedDraft, idempotencyKey: '' },
])('%j is no draft to send again', (value) =>
  expect(isRestorableDistributionDraft(value)).toBe(false),
);

test('a list of recipients is read as far as it makes sense', () => {
  const good = [recipient('a', { username: null }), recipient('b', { email: 'b@example.test' })];
  // The third entry has no nickname, and the last has an email that isn't a text. Such entries are
  // dropped one by one without losing the good ones, whereas a value that is no array gives an
  // empty list.
  const bad = [null, 'a', { walletAddress: address('c') }, { ...recipient('d'), email: 5 }];
  expect(sanitizeRecentRecipients([...bad, ...good])).toEqual(good);
  expect(sanitizeRecentRecipients({ 0: good[0] })).toEqual([]);
});

test('the latest recipient comes first, once, and pushes the tenth out', () => {
  const ten = [...'0123456789'].map((digit) => recipient(digit));
  // "a" goes in front and "9", the oldest, drops out, so the list stays at ten.
  expect(withRecipient(ten, recipient('a'))).toEqual([recipient('a'), ...ten.slice(0, 9)]);
  // The same wallet in capitals moves to the front instead of being listed twice, and the newer
  // record replaces the older.
  const again = { ...recipient('a'), walletAddress: address('A') };
  expect(withRecipient([recipient('b'), recipient('a')], again)).toEqual([again, recipient('b')]);
});

test('recipients are found by any of their names', () => {
  const ada = recipient('a', { username: 'countess', email: 'Ada@example.test' });
  const recent = [recipient('b', { username: null }), ada];
  // These match the username, the email, the nickname "Na" and the address in turn, each typed in
  // another case. The other recipient's username is null, which the search has to bear.
  for (const typed of ['COUNT', 'ada@', 'na', '0xAA']) {
    expect(matchingRecipients(recent, typed)).toEqual([ada]);
  }
  expect(matchingRecipients(recent, '')).toEqual(recent);
});
