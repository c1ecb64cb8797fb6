export type Clipboard = {
  /** Fails when the text didn't reach the clipboard. */
  copyText(text: string): Promise<void>;
  /** Fails when the person doesn't let the app read it. */
  readText(): Promise<string>;
};
