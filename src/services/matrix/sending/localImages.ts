const MOST = 50;

/** Pictures that this device has sent are shown from its own files, without a download. */
export function createLocalImages() {
  /** By address in the chat, the latest last. */
  const files = new Map<string, string>();
  return {
    rememberLocalImage(url: string, localUri: string) {
      if (!url || !localUri) return;
      files.delete(url);
      files.set(url, localUri);
      const [oldest] = files.keys();
      if (files.size > MOST && oldest) files.delete(oldest);
    },
    localImageUri: (url: string): string | null => files.get(url) ?? null,
    forgetLocalImage: (url: string) => void files.delete(url),
    clearLocalImages: () => files.clear(),
  };
}

export type LocalImages = ReturnType<typeof createLocalImages>;
