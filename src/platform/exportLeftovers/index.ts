import type { DeleteExportLeftovers } from './types';

const FOLDERS = /^(image-export-|Print$)/; // "Print" is where the phone's PDF printing puts its files

export const deleteExportLeftovers: DeleteExportLeftovers = async () => {
  const { Directory, Paths } = await import('expo-file-system'); // not worth a later first screen
  try {
    for (const entry of Paths.cache.list()) {
      if (entry instanceof Directory && FOLDERS.test(entry.name)) entry.delete();
    }
  } catch {
    // The next start tries again, and the system clears the cache when it needs the room.
  }
};
