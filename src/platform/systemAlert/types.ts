import type { ComponentType } from 'react';

export type AlertButton = {
  text: string;
  style?: 'default' | 'cancel' | 'destructive';
  onPress?: () => void;
};

/**
 * The system's own message box, with one to three buttons ("OK" when none is given). The back key
 * (Escape in the browser) presses the cancel button, or the only one; without either it does nothing.
 */
export type SystemAlert = (
  title: string,
  message?: string,
  buttons?: readonly AlertButton[],
) => void;

/** Stands once in the root layout. Draws the alerts where the system has none of its own. */
export type SystemAlertHost = ComponentType;
