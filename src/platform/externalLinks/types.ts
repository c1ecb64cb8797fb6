export type ExternalLinks = {
  /** Opens the system's browser. Fails for anything but an "http" or "https" address. */
  openWebPage(url: string): Promise<void>;
  /** Opens the dialler with the number filled in; the person places the call. */
  dialNumber(phoneNumber: string): Promise<void>;
};
