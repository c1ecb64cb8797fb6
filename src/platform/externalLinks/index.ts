import { Linking } from 'react-native';

import type { ExternalLinks } from './types';

export type { ExternalLinks } from './types';

export const externalLinks: ExternalLinks = {
  async openWebPage(url) {
    // Some addresses were typed by merchants: one with another scheme could start another app, or a
    // script in the browser.
    if (!/^https?:\/\//i.test(url)) throw new Error('Not the address of a web page');
    await Linking.openURL(url);
  },
  async dialNumber(phoneNumber) {
    await Linking.openURL(`tel:${phoneNumber}`);
  },
};
