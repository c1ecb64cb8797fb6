/*
 * Keeps downloads in named folders under the app's cache directory. Deleting swallows its errors,
 * so cleaning up twice does no harm, while errors from creating a folder or downloading reach the
 * caller.
 */
import { Directory, File, Paths } from 'expo-file-system';

import type { TemporaryFiles } from './types';

export type { TemporaryFiles, TemporaryFolder } from './types';

function deleteQuietly(entry: File | Directory) {
  try {
    entry.delete();
  } catch {
    // Gone already, or the system clears the cache some day.
  }
}

export const temporaryFiles: TemporaryFiles = {
  createFolder(name) {
    const folder = new Directory(Paths.cache, name);
    folder.create();
    return {
      async download(url, fileName) {
        return (await File.downloadFileAsync(url, new File(folder, fileName))).uri;
      },
      remove: () => deleteQuietly(folder),
    };
  },
  deleteFile(uri) {
    if (uri.startsWith('file://')) deleteQuietly(new File(uri));
  },
  hasFile: (uri) => new File(uri).exists,
};
