/*
 * Creates the one video preparation that all importers share, so a cancel here reaches every job
 * under way.
 */
import { temporaryFiles } from '@/platform/temporaryFiles';
import { videoCompressor } from '@/platform/videoCompressor';

import { createVideoPreparation } from './createVideoPreparation';

export const { prepareVideo, cancelVideoPreparation } = createVideoPreparation({
  compressor: videoCompressor,
  hasFile: temporaryFiles.hasFile,
});
