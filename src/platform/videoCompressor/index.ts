/*
 * Wraps the native compressor in a promise that the caller can stop, and takes stills from videos.
 */
import { createVideoThumbnail, Video } from 'react-native-compressor';

import type { VideoCompressor } from './types';

export type { VideoCompressor } from './types';

/**
 * Whichever settles the promise first counts: if the package answers within these 2 seconds, the
 * later `reject` has no effect.
 */
const LONGEST_STOP_MS = 2000;

export const videoCompressor: VideoCompressor = {
  compress: (uri, { maxSize, onProgress, onStart }) =>
    new Promise((resolve, reject) => {
      const options = {
        compressionMethod: 'auto',
        maxSize,
        progressDivider: 5,
        // The id of the run arrives here, so `onStart` gets a stop function bound to that run.
        getCancellationId: (id: string) =>
          onStart(() => {
            Video.cancelCompression(id);
            // Stopped between two of its steps, the package never answers.
            setTimeout(() => reject(new Error('The compression was stopped')), LONGEST_STOP_MS);
          }),
      } as const;
      Video.compress(uri, options, onProgress).then(resolve, reject);
    }),
  takeStill: async (uri) => (await createVideoThumbnail(uri)).path,
};
