export type PhotoLibrary = {
  /** Asks the person when needed; true when photos may be added. */
  requestAddPermission(): Promise<boolean>;
  /** Takes a picture file of this device. Browsers download it under the name. */
  addPhoto(uri: string, fileName: string): Promise<void>;
};
