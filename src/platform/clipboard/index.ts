/*
 * Copies and reads text through expo-clipboard; a copy answered with `false` becomes an error
 * callers can't overlook.
 */
import { getStringAsync, setStringAsync } from 'expo-clipboard';

import type { Clipboard } from './types';

export type { Clipboard } from './types';

export const clipboard: Clipboard = {
  async copyText(text) {
    if (!(await setStringAsync(text))) throw new Error('The clipboard refused the text');
  },
  readText: () => getStringAsync(),
};
