import type { TemporaryFiles } from './types';

export type { TemporaryFiles, TemporaryFolder } from './types';

// The page keeps the copies in memory, each behind an address of its own.
export const temporaryFiles: TemporaryFiles = {
  createFolder() {
    const copies: string[] = [];
    return {
      async download(url) {
        const response = await fetch(url);
        if (!response.ok) throw new Error(`Download failed with status ${response.status}`);
        const copy = URL.createObjectURL(await response.blob());
        copies.push(copy);
        return copy;
      },
      remove: () => copies.forEach((copy) => URL.revokeObjectURL(copy)),
    };
  },
  deleteFile: (uri) => URL.revokeObjectURL(uri),
  hasFile: () => true,
};
