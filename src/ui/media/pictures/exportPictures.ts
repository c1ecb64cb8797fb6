/*
 * Hands the platform's photo library, sharing, temporary files, picture encoder and PDF printing
 * to `createPictureExport`, and passes on the two finished exports together with their error
 * class.
 */
import { photoLibrary } from '@/platform/photoLibrary';
import { openPicture } from '@/platform/pictureEncoder';
import { printPicturesPdf } from '@/platform/picturesPdf';
import { fileSharing } from '@/platform/shareFile';
import { temporaryFiles } from '@/platform/temporaryFiles';

import { createPictureExport } from './createPictureExport';

export { ImageExportError } from './ImageExportError';

export const { saveCurrentImage, exportImagesPdf } = createPictureExport({
  photoLibrary,
  fileSharing,
  temporaryFiles,
  openPicture,
  printPicturesPdf,
});
