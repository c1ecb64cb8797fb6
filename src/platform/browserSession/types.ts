export type BrowserSessionResult = { type: 'returned'; url: string } | { type: 'closed' };

export type BrowserSession = {
  /** Shows a web page inside the app until it leads to the return address or the person closes it. */
  open(pageUrl: string, returnAddress: string): Promise<BrowserSessionResult>;
  /** Closes the page if one is open. */
  close(): void;
};
