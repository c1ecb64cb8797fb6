/*
 * Checks revealDistance with plain numbers, which is why an empty module can stand in for
 * react-native.
 */
import { revealDistance } from './useKeyboardReveal';

jest.mock('react-native', () => ({}));

/**
 * In the first row the button ends at 530; with the margin of 16 it passes 500 by 46.
 */
const edges = { keyboardTop: 500, topInset: 40 };

test.each([
  ['a button over the keyboard’s edge', { top: 480, height: 50 }, { top: 300, height: 50 }, 46],
  ['a field near the top', { top: 480, height: 50 }, { top: 70, height: 50 }, 14],
  ['a field at the top', { top: 480, height: 50 }, { top: 50, height: 50 }, 0],
  ['no field', { top: 480, height: 50 }, undefined, 46],
  ['a button in sight', { top: 400, height: 50 }, undefined, 0],
])('%s', (_title, action, field, distance) => {
  expect(revealDistance(action, field, edges)).toBe(distance);
});
