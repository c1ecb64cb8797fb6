export type PhotoLibrary = {
  /** Asks the person when needed; true when photos may be added. */
  requestAddPermission(): Promise<boolean>;
  /** Takes a JPEG file of this device. */
  addPhoto(uri: string): Promise<void>;
};
