import { readReturnUrl } from './readReturnUrl';
import type { BrowserSession, BrowserSessionResult } from './types';

export type * from './types';

const CLOSED_CHECK_MS = 300;

let popup: Window | null = null;

/** A browser can't follow "pexor://", so the last page posts that address to the page that opened it. */
export const browserSession: BrowserSession = {
  open: (pageUrl, returnAddress) =>
    new Promise((resolve, reject) => {
      const opened = window.open(pageUrl, '_blank', 'popup,width=420,height=720');
      if (!opened) {
        reject(new Error('The browser blocked the sign-in window'));
        return;
      }
      popup = opened;

      const expected = {
        popup: opened,
        // A sandbox answers for the API from the address that serves this page.
        trustedOrigins: [new URL(pageUrl).origin, location.origin],
        returnAddress,
      };
      const listening = new AbortController();
      const end = (result: BrowserSessionResult) => {
        listening.abort();
        clearInterval(watching);
        opened.close();
        resolve(result);
      };
      const onMessage = (message: MessageEvent) => {
        const url = readReturnUrl(message, expected);
        if (url !== undefined) end({ type: 'returned', url });
      };
      window.addEventListener('message', onMessage, { signal: listening.signal });

      // The page may close right after its message: the first sight of a closed window only warns.
      let wasClosed = false;
      const watching = setInterval(() => {
        if (wasClosed) end({ type: 'closed' });
        wasClosed = opened.closed;
      }, CLOSED_CHECK_MS);
    }),
  close: () => popup?.close(),
};
