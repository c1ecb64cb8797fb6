/*
 * Checks the colour conversion in both directions, including black, white, grey and a hex without
 * its '#'.
 */
import { hexToHsv, hsvToHex } from './hsv';

test.each([
  ['#1D9BF0', [204.17, 0.8792, 0.9412]],
  ['#000000', [0, 0, 0]],
  ['#FFFFFF', [0, 0, 1]],
  ['808080', [0, 0, 0.502]],
  ['#ff00aa', [320, 1, 1]],
])('%s and back', (hex, expected) => {
  // The parts may differ slightly from the rounded expectations, but the way back must give the
  // exact hex.
  const hsv = hexToHsv(hex);
  hsv.forEach((part, index) => expect(part).toBeCloseTo(expected[index]!, 2));
  expect(hsvToHex(...hsv)).toBe(`#${hex.replace('#', '').toLowerCase()}`);
});

// Includes 360, which hexToHsv doesn't return but the right end of the hue bar does.
test.each([
  [120, 1, 1, '#00ff00'],
  [240, 0.5, 0.5, '#404080'],
  [360, 1, 1, '#ff0000'],
])('hue %d, saturation %d, value %d is %s', (hue, saturation, value, hex) => {
  expect(hsvToHex(hue, saturation, value)).toBe(hex);
});
