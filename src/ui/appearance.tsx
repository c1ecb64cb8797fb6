import {
  createContext,
  type PropsWithChildren,
  useContext,
  useMemo,
  useSyncExternalStore,
} from 'react';

import { reducedMotion } from '@/platform/screenReader';

export type AppearancePreferences = { reduceTransparency: boolean; reduceMotion: boolean };

const Preferences = createContext<AppearancePreferences>({
  reduceTransparency: true,
  reduceMotion: true,
});

/** Stands once around the whole app. */
export function AppearancePreferencesProvider({ children }: PropsWithChildren) {
  const reduceMotion = useSyncExternalStore(reducedMotion.subscribe, reducedMotion.getSnapshot);
  const preferences = useMemo(() => ({ reduceTransparency: false, reduceMotion }), [reduceMotion]);
  return <Preferences value={preferences}>{children}</Preferences>;
}

/** Whoever animates asks here first. */
export const useAppearancePreferences = () => useContext(Preferences);

/** Whether bars let the content behind them show through. They are opaque on every device. */
export const useGlassChrome = () => false;
