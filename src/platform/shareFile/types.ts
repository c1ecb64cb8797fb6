export type SharedFile = {
  uri: string;
  mimeType: string;
  /** Browsers download the file under this name. */
  fileName: string;
  /** Stands over the share sheet. */
  title?: string;
};

export type FileSharing = {
  isAvailable(): Promise<boolean>;
  /** Ends with the share sheet. The app that was chosen may read the file long after. */
  share(file: SharedFile): Promise<void>;
};

/** True unless the person closed the share sheet, as far as the system tells. Browsers copy the text. */
export type ShareText = (text: string, title?: string) => Promise<boolean>;
