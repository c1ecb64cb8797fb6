/*
 * Runs `compressForUpload` against a fake encoder that records its options, to check the size
 * asked for, the file format and that the picture is closed.
 */
import type { OpenPicture } from '@/platform/pictureEncoder';

import { compressForUpload } from './compressForUpload';

/**
 * Jest lifts `jest.mock` above these constants and lets its factory use outer names that begin
 * with `mock`. They are read only once a picture is opened, when they have their values.
 */
const mockSaved = jest.fn();
const mockClose = jest.fn();
jest.mock('@/platform/pictureEncoder', () => ({
  openPicture: (async () => ({
    width: 0,
    height: 0,
    async saveJpeg(options) {
      mockSaved(options);
      return { uri: 'small', width: 1, height: 1 };
    },
    savePng: async () => ({ uri: 'transparent', width: 1, height: 1 }),
    close: mockClose,
  })) satisfies OpenPicture,
}));

// 1600 is still allowed, 1601 is not; a square is limited by its width, and unknown sizes count as
// 0.
test.each([
  [{ width: 1600, height: 1200 }, undefined],
  [{ width: 1601, height: 900 }, { width: 1600 }],
  [{ width: 900, height: 2000 }, { height: 1600 }],
  [{ width: 2000, height: 2000 }, { width: 1600 }],
  [{}, undefined],
])('a picture of %j is resized to %j', async (size, resizeTo) => {
  expect(await compressForUpload({ uri: 'a', ...size })).toEqual({
    uri: 'small',
    width: 1,
    height: 1,
  });
  expect(mockSaved).toHaveBeenLastCalledWith({ quality: 0.7, resizeTo });
  expect(mockClose).toHaveBeenCalled();
});

test('a picture that may be transparent stays so', async () => {
  const { uri } = await compressForUpload({ uri: 'a', mimeType: 'image/png' });
  expect(uri).toBe('transparent');
});
