/*
 * Checks that part seconds are dropped, minutes run on past an hour, and unusable lengths read
 * 0:00.
 */
import { formatDuration } from './formatDuration';

test.each([
  [59.9, '0:59'],
  [60, '1:00'],
  [3725, '62:05'],
  [0, '0:00'],
  [-3, '0:00'],
  [NaN, '0:00'],
  [Infinity, '0:00'],
  [undefined, '0:00'],
])('%p seconds read as %s', (seconds, expected) => expect(formatDuration(seconds)).toBe(expected));
