import { useLayoutEffect, useSyncExternalStore } from 'react';

import { createStore } from '@/store/createStore';

import { windowRest } from '../windowRest';
import { AlertBox, type ShownAlert } from './AlertBox';
import type { SystemAlert, SystemAlertHost as Host } from './types';

const waiting = createStore<readonly ShownAlert[]>([]);
let lastId = 0;

export const systemAlert: SystemAlert = (title, message, buttons = []) => {
  const shown = buttons.length > 0 ? buttons : [{ text: 'OK' }];
  lastId += 1;
  waiting.set([...waiting.getSnapshot(), { id: lastId, title, message, buttons: shown }]);
};

/** Shows one alert after the other, in the order they were raised. */
export const SystemAlertHost: Host = () => {
  const [alert] = useSyncExternalStore(waiting.subscribe, waiting.getSnapshot);
  const id = alert?.id;
  useLayoutEffect(() => {
    if (id === undefined) return;
    windowRest.begin();
    return windowRest.begin;
  }, [id]);
  if (!alert) return null;
  return (
    <AlertBox
      key={alert.id}
      alert={alert}
      onPress={(button) => {
        // First away with this one, so that the button may raise the next.
        waiting.set(waiting.getSnapshot().filter(({ id }) => id !== alert.id));
        button.onPress?.();
      }}
    />
  );
};
