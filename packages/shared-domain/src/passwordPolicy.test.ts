/*
 * Pins the password rules at their edges: 7 and 8 characters, 128 and 129, and a capital outside
 * ASCII.
 */
import { passwordMeetsRules } from './passwordPolicy';

test.each([
  ['Passw0rd', true],
  ['Passw0r', false],
  ['passw0rd', false],
  ['Password', false],
  ['Éclair12', false],
  [`A1${'x'.repeat(126)}`, true],
  [`A1${'x'.repeat(127)}`, false],
])('the password %s is accepted: %s', (password, accepted) => {
  expect(passwordMeetsRules(password)).toBe(accepted);
});
