import { downloadFile } from '../downloadFile';
import type { FileSharing } from './types';

export type { FileSharing } from './types';

// Desktop browsers share no files, so the file is downloaded.
export const fileSharing: FileSharing = {
  isAvailable: async () => true,
  sharePdf: async (uri) => downloadFile(uri, 'pictures.pdf'),
};
