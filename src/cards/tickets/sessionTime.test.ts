/*
 * Checks that a session's times carry the name of their zone only if that zone is known.
 */
import { sessionSpan } from './sessionTime';

const times = { startsAt: '2026-05-01T18:00:00Z', endsAt: '2026-05-01T20:00:00Z' };

// 18:00 UTC is 3:00 AM of the next day in Tokyo. For an unknown zone the device's own decides, so
// the pattern leaves day and hour open.
test.each([
  ['Asia/Tokyo', /^May 2, 2026, 3:00 AM – May 2, 2026, 5:00 AM · Asia\/Tokyo$/],
  ['Mars/Base', /^May [12], 2026, \d+:00 [AP]M – May [12], 2026, \d+:00 [AP]M$/],
])('the zone %s is named only beside its own times', (timeZone, shown) =>
  expect(sessionSpan({ ...times, timeZone }, 'en').replaceAll('\u202f', ' ')).toMatch(shown),
);
