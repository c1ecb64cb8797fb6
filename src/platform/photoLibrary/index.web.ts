import { downloadFile } from '../downloadFile';
import type { PhotoLibrary } from './types';

export type { PhotoLibrary } from './types';

// A browser has no photo library; its downloads come closest.
export const photoLibrary: PhotoLibrary = {
  requestAddPermission: async () => true,
  addPhoto: async (uri, fileName) => downloadFile(uri, fileName),
};
