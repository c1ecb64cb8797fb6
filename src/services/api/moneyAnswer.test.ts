/*
 * Checks how the failures of a payment's requests add up to "refused" or "unknown", and when a
 * later refusal ends the doubt.
 */
import { apiError } from './apiError';
import { doubtAfter, endsDoubt, failureOf, REQUEST_LIFETIME_MS } from './moneyAnswer';

const refusal = (status: number, code?: string) => apiError('', code, status);
const silence = new Error('timeout');

test.each([
  ['one no', [refusal(400)], 'refused'],
  ['a refused token, and then too many requests', [refusal(401), refusal(429)], 'refused'],
  ['a lost answer', [silence], 'unknown'],
  ['an answer that nobody understands', [apiError('odd')], 'unknown'],
  ['a request that the server gave up waiting for', [refusal(408)], 'unknown'],
  ['a no to the repetition of a lost request', [refusal(503), refusal(403)], 'unknown'],
])('after %s money is %s', (_, errors, failure) => {
  // Each result feeds the next call, as with real retries. For 503 and then 403 the doubt becomes
  // 1 and stays 1, so the money is "unknown".
  let doubt: number | undefined;
  errors.forEach((error, at) => (doubt = doubtAfter(error, at + 1, doubt)));
  expect(failureOf(doubt)).toBe(failure);
});

// The limit itself doesn't count as over: 300000 ms keeps the doubt, 300001 ms can end it.
test.each([
  [refusal(422), REQUEST_LIFETIME_MS + 1, true],
  [refusal(409, 'GIFT_ALREADY_PENDING'), REQUEST_LIFETIME_MS + 1, true],
  [refusal(422), REQUEST_LIFETIME_MS, false],
  [refusal(403), REQUEST_LIFETIME_MS + 1, false],
  [silence, REQUEST_LIFETIME_MS + 1, false],
])('%o, %d ms after the lost request, ends the doubt: %s', (error, later, isOver) => {
  expect(endsDoubt(error, 1, 1 + later)).toBe(isOver);
});
