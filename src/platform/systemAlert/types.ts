import type { ComponentType } from 'react';

export type AlertButton = {
  text: string;
  style?: 'default' | 'cancel' | 'destructive';
  onPress?: () => void;
};

/** The system's own message box, with up to three buttons; "OK" when none is given. */
export type SystemAlert = (
  title: string,
  message?: string,
  buttons?: readonly AlertButton[],
) => void;

/** Stands once in the root layout and draws the alerts where the system has none of its own. */
export type SystemAlertHost = ComponentType;
