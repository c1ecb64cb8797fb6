import { Alert } from 'react-native';

import { windowRest } from '../windowRest';
import type { AlertButton, SystemAlert, SystemAlertHost as Host } from './types';
import { wayOut } from './wayOut';

export type { AlertButton, SystemAlert } from './types';

/** The system's window takes touches at once, after the moment that it needs to appear. */
const UNSEEN_MS = 500;

let newest = 0;

export const systemAlert: SystemAlert = (title, message, buttons = []) => {
  const shown: readonly AlertButton[] = buttons.length > 0 ? buttons : [{ text: 'OK' }];
  const dismissing = wayOut(shown);
  const openedAt = Date.now();
  newest += 1;
  const own = newest;

  const press = (button: AlertButton) => () => {
    windowRest.begin();
    if (Date.now() - openedAt >= UNSEEN_MS) button.onPress?.();
    // The second of two quick taps has closed it before it was read.
    else if (own === newest) systemAlert(title, message, buttons);
    // A newer one has closed it, and would itself be closed if this one came again.
    else dismissing?.onPress?.();
  };
  Alert.alert(
    title,
    message,
    shown.map((button) => ({ ...button, onPress: press(button) })),
    { cancelable: dismissing !== undefined, onDismiss: dismissing && press(dismissing) },
  );
};

export const SystemAlertHost: Host = () => null;
