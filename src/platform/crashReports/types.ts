export type CrashReporter = {
  enableCollection(): Promise<void>;
  setUserId(userId: string): Promise<void>;
  /** Replaces the values of the named attributes; the others stay. */
  setAttributes(attributes: Readonly<Record<string, string>>): Promise<void>;
  /** Adds a line that goes along with the next report. */
  log(line: string): void;
  /** Reports an error that the app survived, under a name that groups such reports. */
  recordError(error: Error, name: string): void;
};

export type CrashReports = {
  /** Fails where the reporting service is missing. A later call tries again. */
  load(): Promise<CrashReporter>;
};
