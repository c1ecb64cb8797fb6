import { fileSharing } from '@/platform/shareFile';
import { temporaryFiles } from '@/platform/temporaryFiles';

// The app that a picture was shared with may still be reading it; the next one that is shared deletes it.
let shared: string | undefined;

/** Hands a picture that was made for this to another app; from now on the file is looked after here. */
export async function sharePicture(uri: string, fileName: string, title: string) {
  if (shared) temporaryFiles.deleteFile(shared);
  shared = uri;
  await fileSharing.share({ uri, mimeType: 'image/png', fileName, title });
}
