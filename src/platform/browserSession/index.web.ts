import type { OpenBrowserSession } from './types';

export type { BrowserSessionResult, OpenBrowserSession } from './types';

const POPUP = 'popup,width=420,height=720';

export const openBrowserSession: OpenBrowserSession = (url, returnUrl) =>
  new Promise((resolve, reject) => {
    const popup = globalThis.open(url, 'tavrin-sign-in', POPUP);
    if (!popup) {
      reject(new Error('The browser blocked the sign-in window'));
      return;
    }
    // Only the window that we opened may answer, and only from the site that we sent it to. The
    // sandbox serves that site from the page's own address.
    const trustedOrigins = [new URL(url).origin, location.origin];
    const onMessage = ({ source, origin, data }: MessageEvent) => {
      if (source !== popup || !trustedOrigins.includes(origin)) return;
      if (typeof data?.url !== 'string' || !data.url.startsWith(returnUrl)) return;
      end();
      popup.close();
      resolve({ type: 'success', url: data.url });
    };
    const watching = setInterval(() => {
      if (!popup.closed) return;
      end();
      resolve({ type: 'cancelled' });
    }, 300);
    const end = () => {
      clearInterval(watching);
      removeEventListener('message', onMessage);
    };
    addEventListener('message', onMessage);
  });
