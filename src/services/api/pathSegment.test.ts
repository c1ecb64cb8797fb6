/*
 * Checks that an identifier stays one encoded segment, 0 included, and that empty and dot values
 * are refused, with a separate error code for sessions.
 */
import { pathSegment, sessionPathSegment } from './pathSegment';

test.each([
  [0, '0'],
  ['a/b?c', 'a%2Fb%3Fc'],
  ['merchant:é', 'merchant%3A%C3%A9'],
])('%s stays one segment', (value, expected) => expect(pathSegment(value)).toBe(expected));

test.each(['', '.', '..', null, undefined])('%p never becomes a path', (value) => {
  expect(() => pathSegment(value)).toThrow(
    expect.objectContaining({ code: 'INVALID_PATH_PARAMETER' }),
  );
  expect(() => sessionPathSegment(value)).toThrow(
    expect.objectContaining({ code: 'INVALID_SESSION_ID' }),
  );
});
