import type { AlertButton } from './types';

/** What the back key (Escape in the browser) presses: the cancel button, or the only one. */
export const wayOut = (buttons: readonly AlertButton[]): AlertButton | undefined =>
  buttons.length === 1 ? buttons[0] : buttons.find(({ style }) => style === 'cancel');
