/*
 * Checks single steps and both limits, also from a scale that starts beyond them.
 */
import { stepScale } from './sizeScales';

// stepScale needs nothing from the theme.
jest.mock('@/ui/theme', () => ({}));

test.each([
  [1, 1, 1.05],
  [1.2, -1, 1.15],
  [1.2, 1, 1.2],
  [0.85, -1, 0.85],
  [1.3, -1, 1.2],
] as const)('from %d by %d comes %d', (scale, step, expected) => {
  expect(stepScale(scale, step, { min: 0.85, max: 1.2 })).toBe(expected);
});
