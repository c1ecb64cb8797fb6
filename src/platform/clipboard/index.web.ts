import type { Clipboard } from './types';

export type { Clipboard } from './types';

// The package for the phone reports success here even when the browser refused.
export const clipboard: Clipboard = {
  async copyText(text) {
    await navigator.clipboard.writeText(text);
  },
  readText: () => navigator.clipboard.readText(),
};
