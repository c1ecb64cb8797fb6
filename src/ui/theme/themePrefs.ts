import { useSyncExternalStore } from 'react';

import { plainStore, type PlainStore } from '@/platform/plainStore';
import { createStore } from '@/store/createStore';

import { COLOR_SCHEMES, type ColorScheme } from './palettes';

const THEME_MODES = ['light', 'dark', 'system'] as const;
export type ThemeMode = (typeof THEME_MODES)[number];

/** How the user wants the app to look on this device, whoever is signed in. */
export type ThemePrefs = {
  colorScheme: ColorScheme;
  mode: ThemeMode;
  /** The user's own colour, "#RRGGBB"; it stays here while another scheme is shown. */
  customAccent?: string;
  fontScale: number;
  radiusScale: number;
  spacingScale: number;
};

const STORAGE_KEY = 'tavrin_theme_prefs';

const defaults: ThemePrefs = {
  colorScheme: 'black',
  mode: 'system',
  fontScale: 1,
  radiusScale: 1,
  spacingScale: 1,
};

export function createThemePrefs(storage: Pick<PlainStore, 'getItem' | 'setItem'>) {
  const prefs = createStore(defaults);

  function change(fields: Partial<ThemePrefs>) {
    const next = { ...prefs.getSnapshot(), ...fields };
    prefs.set(next);
    // An unsaved choice still holds until the app is closed.
    storage.setItem(STORAGE_KEY, JSON.stringify(next)).catch(() => {});
  }

  return {
    getThemePrefs: prefs.getSnapshot,
    subscribe: prefs.subscribe,
    setColorScheme: (colorScheme: ColorScheme) => change({ colorScheme }),
    setThemeMode: (mode: ThemeMode) => change({ mode }),
    setCustomAccent: (customAccent: string) => change({ customAccent, colorScheme: 'custom' }),
    /** The three factors lie within 0.7 and 1.4. */
    setFontScale: (fontScale: number) => change({ fontScale }),
    setRadiusScale: (radiusScale: number) => change({ radiusScale }),
    setSpacingScale: (spacingScale: number) => change({ spacingScale }),

    /** Applies what was saved on this device. Never fails: the defaults do as well. */
    async hydrateTheme() {
      try {
        const saved = await storage.getItem(STORAGE_KEY);
        if (saved) prefs.set(readPrefs(JSON.parse(saved)));
      } catch {
        // Unreadable storage or a broken record: the app keeps the look it has.
      }
    },
  };
}

function readPrefs(saved: Record<keyof ThemePrefs, unknown>): ThemePrefs {
  const { colorScheme, mode, customAccent } = saved;
  return {
    colorScheme: COLOR_SCHEMES.find((scheme) => scheme === colorScheme) ?? defaults.colorScheme,
    mode: THEME_MODES.find((known) => known === mode) ?? defaults.mode,
    ...(typeof customAccent === 'string' && { customAccent }),
    fontScale: readFactor(saved.fontScale),
    radiusScale: readFactor(saved.radiusScale),
    spacingScale: readFactor(saved.spacingScale),
  };
}

const readFactor = (saved: unknown) =>
  typeof saved === 'number' && saved >= 0.7 && saved <= 1.4 ? saved : 1;

const themePrefs = createThemePrefs(plainStore);

export const {
  getThemePrefs,
  subscribe: subscribeThemePrefs,
  setColorScheme,
  setThemeMode,
  setCustomAccent,
  setFontScale,
  setRadiusScale,
  setSpacingScale,
  hydrateTheme,
} = themePrefs;

export const useThemePrefs = () => useSyncExternalStore(subscribeThemePrefs, getThemePrefs);
