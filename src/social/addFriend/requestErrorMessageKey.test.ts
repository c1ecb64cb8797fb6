/*
 * Checks which text explains an error, by its code, by its message, or by neither.
 */
import { apiError } from '@/services/api/apiError';

import { requestErrorMessageKey } from './requestErrorMessageKey';

// The last row is a bare string, not an `Error`, so even a known word gets the general text.
test.each([
  [apiError('No', 'ALREADY_FRIENDS', 409), 'chatx.requestAlreadyFriends'],
  [apiError('User not found', undefined, 404), 'chatx.requestUserUnavailable'],
  [new Error('FRIEND_REQUESTS_CLOSED'), 'chatx.requestsClosed'],
  [apiError('User not found', 'TIMEOUT'), 'chatx.requestFailed'], // the code counts, where there is one
  ['ALREADY_FRIENDS', 'chatx.requestFailed'],
])('%s is explained by %s', (error, key) => expect(requestErrorMessageKey(error)).toBe(key));
