import { isEmail, registrationErrors } from './registrationRules';

test.each([
  [' ada@mail.example ', true],
  ['a@b.c', true],
  ['a@b.co.uk', true],
  ['a@.com', false],
  ['a@b.', false],
  ['a@b', false],
  ['@b.co', false],
  ['a@@b.co', false],
  ['a b@c.de', false],
])('%j is an e-mail address: %s', (text, isValid) => expect(isEmail(text)).toBe(isValid));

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
