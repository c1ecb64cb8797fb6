/*
 * Checks both limits of `findVideoFault` at their edge: exactly 180 seconds or 200 MB pass, one
 * millisecond or byte more doesn't.
 */
import { findVideoFault } from './pickMedia';

jest.mock('@/platform/imagePicker', () => ({}));

const MB = 1024 * 1024;

test.each([
  [{ durationMs: 180_000, sizeBytes: 200 * MB }, null],
  [{ durationMs: 180_001 }, 'ledger.composeVideoTooLong'],
  [{ sizeBytes: 200 * MB + 1 }, 'ledger.composeVideoTooLarge'],
  [{}, null],
])('of a video of %j it says %s', (video, fault) =>
  expect(findVideoFault({ uri: 'a', ...video })).toBe(fault),
);
