import { dismissBrowser, openAuthSessionAsync } from 'expo-web-browser';

import type { BrowserSession } from './types';

export type * from './types';

export const browserSession: BrowserSession = {
  async open(pageUrl, returnAddress) {
    const result = await openAuthSessionAsync(pageUrl, returnAddress);
    return result.type === 'success' ? { type: 'returned', url: result.url } : { type: 'closed' };
  },
  // Does nothing on Android, where a return to the app leaves the page behind by itself.
  close: () => void dismissBrowser(),
};
