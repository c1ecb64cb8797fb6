export type FileSharing = {
  isAvailable(): Promise<boolean>;
  /** Ends with the share sheet. The app that was chosen may read the file long after. */
  sharePdf(uri: string): Promise<void>;
};
