import { Alert } from 'react-native';

import type { SystemAlert, SystemAlertHost as Host } from './types';
import { wayOut } from './wayOut';

export type { AlertButton, SystemAlert } from './types';

export const systemAlert: SystemAlert = (title, message, buttons = []) => {
  const shown = buttons.length > 0 ? [...buttons] : [{ text: 'OK' }];
  const dismissing = wayOut(shown);
  Alert.alert(title, message, shown, {
    cancelable: dismissing !== undefined,
    onDismiss: dismissing?.onPress,
  });
};

export const SystemAlertHost: Host = () => null;
