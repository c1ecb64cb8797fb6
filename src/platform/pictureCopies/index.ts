import { Directory, Paths } from 'expo-file-system';
import { Image } from 'expo-image';

import type { DeletePictureCopies } from './types';

/** Where the packages that pick and shrink pictures leave them. */
const FOLDERS = ['ImagePicker', 'ImageManipulator'];

export const deletePictureCopies: DeletePictureCopies = async () => {
  for (const name of FOLDERS) {
    const folder = new Directory(Paths.cache, name);
    if (folder.exists) folder.delete();
  }
  await Promise.all([Image.clearMemoryCache(), Image.clearDiskCache()]);
};
