import { useColorScheme } from 'react-native';

import { buildTheme, type Theme } from './buildTheme';
import type { ResolvedMode } from './palettes';
import { type ThemePrefs, useThemePrefs } from './themePrefs';

/** The look to draw with. The same object until the user or the system changes it. */
export function useTheme(): Theme {
  const prefs = useThemePrefs();
  const systemMode = useColorScheme() === 'dark' ? 'dark' : 'light';
  return themeFor(prefs, prefs.mode === 'system' ? systemMode : prefs.mode);
}

// Every component asks for the theme each time it is drawn, and all of them want the same one.
let latest: { prefs: ThemePrefs; mode: ResolvedMode; theme: Theme } | undefined;

function themeFor(prefs: ThemePrefs, mode: ResolvedMode): Theme {
  if (latest?.prefs !== prefs || latest.mode !== mode) {
    const theme = buildTheme(prefs.colorScheme, mode, prefs.customAccent, prefs);
    latest = { prefs, mode, theme };
  }
  return latest.theme;
}
