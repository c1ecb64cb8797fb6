/*
 * Checks that a link counts only when it is the whole text: capitals are accepted and the id
 * returns in lower case, while a trailing space, words in front or an extra parameter give null.
 */
import { parseLedgerPostShareLink, parseProfileShareLink } from './ledgerPostLinks';

const postId = '0b7d41f2-5c3e-4a8b-9d21-6e0f3c8a7b19';
const link = `pexor://ledger?post=${postId}`;

test.each([
  [link, postId],
  [link.toUpperCase(), postId],
  [`${link} `, null],
  [`See ${link}`, null],
  [`${link}&comments=1`, null],
  ['pexor://ledger?post=42', null],
])('%s leads to %s', (text, expected) => {
  expect(parseLedgerPostShareLink(text)).toBe(expected);
});

test('a profile is linked to in the same way', () => {
  const profile = `pexor://ledger-profile?userId=${postId}`;
  expect([profile, `${profile}&source=QR`, link].map(parseProfileShareLink)).toEqual([
    ...[postId, null, null],
  ]);
});
