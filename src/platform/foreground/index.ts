import { AppState, type AppStateStatus } from 'react-native';

import type { Foreground } from './types';

export type { Foreground } from './types';

// Before the first change the state may be unknown; the app is just starting then.
const isShown = (state: AppStateStatus | null) => state !== 'background';

// React Native follows the page's visibility in the browser.
export const foreground: Foreground = {
  getSnapshot: () => isShown(AppState.currentState),
  subscribe(listener) {
    let wasShown = isShown(AppState.currentState);
    const subscription = AppState.addEventListener('change', (state) => {
      if (isShown(state) === wasShown) return;
      wasShown = !wasShown;
      listener(wasShown);
    });
    return () => subscription.remove();
  },
};
