export type TemporaryFolder = {
  /** Gives the address of the local copy. */
  download(url: string, fileName: string): Promise<string>;
  remove(): void;
};

/** Files that only pass through the app. Deleting never fails. */
export type TemporaryFiles = {
  createFolder(name: string): TemporaryFolder;
  deleteFile(uri: string): void;
  /** False once the system has cleared the file away, as it may at any time. */
  hasFile(uri: string): boolean;
};
