/*
 * Checks that both account codes are found, at the top level or under data, and that other codes,
 * null data and non-objects yield no error.
 */
import { matrixAccountError } from './matrixAccountError';

test.each([
  [{ errcode: 'M_USER_LOCKED' }, 'Chat account is locked. Contact support.'],
  [{ data: { errcode: 'M_USER_DEACTIVATED' } }, 'Chat account is deactivated. Contact support.'],
  [{ errcode: 'M_FORBIDDEN' }, undefined],
  [{ data: null }, undefined],
  ['M_USER_LOCKED', undefined],
  [undefined, undefined],
])('%j means: %s', (error, text) => {
  expect(matrixAccountError(error)?.message).toBe(text);
});
