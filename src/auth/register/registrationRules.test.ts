/*
 * Pins down when a confirmation counts as wrong: a prefix such as Pass is tolerated before the
 * first try, Pasx never.
 */
import { registrationErrors } from './registrationRules';

test.each([
  ['Pass', false, false],
  ['Pasx', false, true],
  ['Passw0rd', true, false],
  ['Pass', true, true],
  ['', true, true],
])('the confirmation %j after a try (%s) is wrong: %s', (confirmation, hasTried, isWrong) => {
  const draft = { email: 'a@b.co', password: 'Passw0rd', confirmation };
  expect(registrationErrors(draft, hasTried).confirmation).toBe(isWrong);
});
