import * as WebBrowser from 'expo-web-browser';

import type { OpenBrowserSession } from './types';

export type { BrowserSessionResult, OpenBrowserSession } from './types';

export const openBrowserSession: OpenBrowserSession = async (url, returnUrl) => {
  const result = await WebBrowser.openAuthSessionAsync(url, returnUrl);
  return result.type === 'success' ? { type: 'success', url: result.url } : { type: 'cancelled' };
};
