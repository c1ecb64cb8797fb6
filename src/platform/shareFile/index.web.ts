import { clipboard } from '../clipboard';
import { downloadFile } from '../downloadFile';
import type { FileSharing, ShareText } from './types';

export type * from './types';

// Desktop browsers have no share sheet: a file is downloaded, a text copied.
export const fileSharing: FileSharing = {
  isAvailable: async () => true,
  share: async ({ uri, fileName }) => downloadFile(uri, fileName),
};

export const shareText: ShareText = async (text) => {
  await clipboard.copyText(text);
  return true;
};
