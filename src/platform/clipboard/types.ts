export type Clipboard = {
  /** Fails when the text didn't reach the clipboard. */
  copyText(text: string): Promise<void>;
};
