/*
 * Pins down the width of a slide and the page that follows from a scroll offset, at the limits of
 * both.
 */
import { pageAt, slideWidth } from './slideRules';

// The low window is bound by its height: 600 * 0.4 * 16 / 9 is 426.7, rounded down.
test.each([
  ['a phone before its first layout', { width: 390, height: 844 }, undefined, 358],
  ['a narrow frame', { width: 390, height: 844 }, 300.6, 300],
  ['a low window', { width: 1000, height: 600 }, 968, 426],
  ['no room at all', { width: 20, height: 0 }, undefined, 1],
])('pictures fit %s', (_, viewport, frame, width) => {
  expect(slideWidth(viewport, frame)).toBe(width);
});

test.each([
  [1.6 * 358, 2],
  [1.4 * 358, 1],
  [-40, 0],
  [9 * 358, 2],
  [Number.NaN, undefined],
])('of three pictures, the scroller at %d shows number %s', (offset, page) => {
  expect(pageAt(offset, 358, 3)).toBe(page);
});
