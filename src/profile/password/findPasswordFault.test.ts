/*
 * Checks which fault findPasswordFault reports for a draft, including which one comes first when
 * several apply.
 */
import { findPasswordFault } from './findPasswordFault';

// In the row with "older" the new password equals the old one and also differs from its
// confirmation; the mismatch must win.
test.each([
  ['', 'Secret99', 'Secret99', 'auth.fillAllFields'],
  ['old', '', 'Secret99', 'auth.fillAllFields'],
  ['old', 'Secret99', 'Secret99 ', 'auth.passwordMismatch'],
  ['old', 'old', 'older', 'auth.passwordMismatch'],
  ['old', 'old', 'old', 'auth.newPasswordSameAsOld'],
  ['old', '  ', '  ', 'auth.passwordRulesNotMet'],
  ['old', 'Secret99', 'Secret99', undefined],
  [undefined, 'Secret99', 'Secret99', undefined],
])('from "%s" to "%s" and "%s": %s', (old, next, confirmation, fault) =>
  expect(findPasswordFault({ old, next, confirmation })).toBe(fault),
);
