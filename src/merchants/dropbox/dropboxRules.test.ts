import { t } from '@/i18n';
import type { DropboxItem } from '@/services/api/types';

import { expiryOf, isNoLongerOffered, itemText, turningPoints } from './dropboxRules';

const now = Date.parse('2026-05-04T12:00:00.000Z');
const nowInSeconds = now / 1000;

const item: DropboxItem = {
  id: 'slice',
  type: 'AIRDROP_DROPBOX',
  claimStatus: 'UNCLAIMED',
  tokenSymbol: 'CAFE',
  createdAt: '2026-05-01T12:00:00.000Z',
  merchantName: 'Corner Cafe',
};

test.each<[Partial<DropboxItem>, Partial<ReturnType<typeof expiryOf>>]>([
  [{}, { isTokenExpired: false, isClaimOver: false, isDimmed: false }],
  [{ tokenExpiryTime: 0 }, { isTokenExpired: false }],
  [{ tokenExpiryTime: nowInSeconds }, { isTokenExpired: false }],
  [{ tokenExpiryTime: nowInSeconds - 1 }, { isTokenExpired: true, isDimmed: true }],
  [{ expiresAt: '2026-05-04T12:00:00.001Z' }, { isClaimOver: false }],
  [{ expiresAt: '2026-05-04T12:00:00.000Z' }, { isClaimOver: true, isDimmed: false }],
  [{ claimStatus: 'EXPIRED' }, { isClaimOver: false, isDimmed: true }],
])('an item with %p has ended so far: %p', (changes, expected) => {
  expect(expiryOf({ ...item, ...changes }, now)).toMatchObject(expected);
});

test('a card is drawn again at the moments at which it changes', () => {
  const ending = { ...item, expiresAt: '2026-05-04T12:00:00.000Z', tokenExpiryTime: nowInSeconds };
  const [claimEnd, tokenEnd] = turningPoints(ending);
  expect(expiryOf(ending, claimEnd! - 1).isClaimOver).toBe(false);
  expect(expiryOf(ending, claimEnd!).isClaimOver).toBe(true);
  expect(expiryOf(ending, tokenEnd! - 1).isTokenExpired).toBe(false);
  expect(expiryOf(ending, tokenEnd!).isTokenExpired).toBe(true);
});

test.each<[Partial<DropboxItem>, string]>([
  [{ body: 'ignored' }, 'Corner Cafe sent you a Flyer Token — tap to claim'],
  [{ claimStatus: 'CLAIMED' }, "You've claimed the Flyer Token from Corner Cafe"],
  [
    { expiresAt: '2026-05-04T11:00:00.000Z' },
    'The Flyer Token from Corner Cafe is no longer valid',
  ],
  [{ merchantName: undefined, body: 'A book' }, 'A book'],
  [{ type: 'NEWS' }, ''],
  [{ type: 'NEWS', body: '{"key":"dropbox.empty"}' }, 'No airdrops yet'],
  [
    { type: 'NEWS', body: '{"key":"dropbox.claimModalFrom","params":{"merchant":"Mia"}}' },
    'From Mia',
  ],
  [{ type: 'NEWS', body: '{"key":"dropbox.ofTomorrow"}' }, ''],
  [{ type: 'NEWS', body: '{"key":"dropbox","params":{"returnObjects":true}}' }, ''],
  [{ type: 'NEWS', body: '{"text":"5"}' }, '{"text":"5"}'],
  [{ type: 'NEWS', body: '5' }, '5'],
  [{ type: 'NEWS', body: 'null' }, 'null'],
])('an item with %p says %p', (changes, text) => {
  const shown = { ...item, ...changes };
  expect(itemText(shown, expiryOf(shown, now), t)).toBe(text);
});

test.each([
  ['API error: 409', true],
  ['API error: 410', true],
  ['Already claimed', true],
  ['The offer EXPIRED', true],
  ['API error: 500', false],
  ['Order 14096 is unknown', false],
])('after "%s" the list is out of date: %p', (message, expected) => {
  expect(isNoLongerOffered(new Error(message))).toBe(expected);
});
