/*
 * Tries one accepted message and variations of it against the same expectations. Rows that end in
 * `undefined` each spoil one part: the window, the origin or the data.
 */
import { readReturnUrl } from './readReturnUrl';

/**
 * Windows are compared by identity, so a plain object can play one.
 */
const popup = { name: 'ours' };
const expected = {
  popup,
  trustedOrigins: ['https://api.tavrin.example', 'http://127.0.0.1:4100'],
  returnAddress: 'pexor://social-login',
};
/**
 * Begins with the return address; the query after it must come through whole.
 */
const url = 'pexor://social-login?state=s&socialTicket=t';
const answer = { source: popup, origin: 'https://api.tavrin.example', data: { url } };

test.each([
  ['from the API', answer, url],
  ['from the page’s own site', { ...answer, origin: 'http://127.0.0.1:4100' }, url],
  ['from another window', { ...answer, source: { name: 'theirs' } }, undefined],
  ['from our window on another site', { ...answer, origin: 'https://evil.example' }, undefined],
  ['with another address', { ...answer, data: { url: 'https://evil.example' } }, undefined],
  ['of another kind', { ...answer, data: 'hello' }, undefined],
  ['without data', { ...answer, data: null }, undefined],
])('reads the return address of a message %s', (_, message, found) =>
  expect(readReturnUrl(message, expected)).toBe(found),
);
