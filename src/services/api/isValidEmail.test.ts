/*
 * Pins down which texts pass as an address: outer spaces are ignored, while an inner space, a
 * second @ or a final dot fails.
 */
import { isValidEmail } from './isValidEmail';

test.each([
  ['ada@example.test', true],
  ['  ada@example.test ', true],
  ['a@b.c', true],
  ['ada@mail.example.test', true],
  ['ada@.example.test', true],
  ['ada@example', false],
  ['ada@.test', false],
  ['ada@test.', false],
  ['ada@example.test.', false],
  ['ada@example@test.org', false],
  ['@example.test', false],
  ['a da@example.test', false],
  ['', false],
])('"%s": %s', (text, isValid) => expect(isValidEmail(text)).toBe(isValid));
