import { useSyncExternalStore } from 'react';
import { Appearance } from 'react-native';

import { chooseSystemMode } from '@/platform/systemMode';
import { createStore } from '@/store/createStore';

import { buildTheme, type Theme } from './buildTheme';
import type { ResolvedMode } from './palettes';
import { getThemePrefs, subscribeThemePrefs, type ThemePrefs } from './themePrefs';

let latest: { prefs: ThemePrefs; mode: ResolvedMode; theme: Theme } | undefined;

function currentTheme(): Theme {
  const prefs = getThemePrefs();
  const systemMode = Appearance.getColorScheme() === 'dark' ? 'dark' : 'light';
  const mode = prefs.mode === 'system' ? systemMode : prefs.mode;
  if (latest?.prefs !== prefs || latest.mode !== mode) {
    const theme = buildTheme(prefs.colorScheme, mode, prefs.customAccent, prefs);
    latest = { prefs, mode, theme };
  }
  return latest.theme;
}

// One listener for the whole app. Browsers draw after every listener of the system's mode, so a page
// whose components each had their own would be drawn as often as it has components.
const theme = createStore(currentTheme());
const update = () => theme.set(currentTheme());
let toldMode = getThemePrefs().mode;
subscribeThemePrefs(() => {
  const { mode } = getThemePrefs();
  if (mode !== toldMode) chooseSystemMode(mode);
  toldMode = mode;
  update();
});
Appearance.addChangeListener(update);

/** The look to draw with. The same object until the user or the system changes it. */
export const useTheme = (): Theme => useSyncExternalStore(theme.subscribe, theme.getSnapshot);
