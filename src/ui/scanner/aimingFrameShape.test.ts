/*
 * Checks the largest side, the limits set by width and height, and the floor of 1.
 */
import { aimingFrameSide } from './aimingFrameShape';

test.each([
  [390, 700, 240],
  [240, 300, 208],
  [200, 150, 70],
  [200, 60, 1],
])('a viewport of %d by %d gets a frame of %d', (width, height, side) => {
  expect(aimingFrameSide({ width, height })).toBe(side);
});
