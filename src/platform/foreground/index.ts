import { AppState } from 'react-native';

// "inactive" (a call comes in, the app switcher is open) still shows the app.
const isShown = (state: string | null) => state !== 'background';

export const foreground = {
  isActive: () => isShown(AppState.currentState),
  /** Called with true when the app comes back, with false when it leaves. */
  subscribe(listener: (isActive: boolean) => void) {
    let wasShown = isShown(AppState.currentState);
    const subscription = AppState.addEventListener('change', (state) => {
      if (isShown(state) === wasShown) return;
      wasShown = !wasShown;
      listener(wasShown);
    });
    return () => subscription.remove();
  },
};
