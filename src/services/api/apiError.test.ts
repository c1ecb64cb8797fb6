/*
 * Checks which text people get to read for each kind of failure.
 */
import { apiError, failureKey } from './apiError';

// A code without a status still means a refusal, whereas a bare error without either means that
// the network failed. Status 408 is grouped with the 5xx ones.
test.each([
  ['a refusal', apiError('', undefined, 404), 'refused'],
  ['a refusal of our own client', apiError('Invalid path parameter', 'INVALID_PATH'), 'refused'],
  ['no question at all', undefined, 'refused'],
  ['a server that fell over it', apiError('db down', 'DOWN', 503), 'common.pleaseTryLater'],
  ['a server that gave up', apiError('', undefined, 408), 'common.pleaseTryLater'],
  ['an answer without data', new TypeError('The answer holds no data'), 'common.pleaseTryLater'],
  ['a lost network', new Error('No connection'), 'common.networkError'],
])('of %s people read the right reason', (_, error, shown) =>
  expect(failureKey(error, 'refused' as never)).toBe(shown),
);
