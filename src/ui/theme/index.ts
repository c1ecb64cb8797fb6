export { buildTheme, MATERIAL_CONFIG, type Theme } from './buildTheme';
export { readableFill, readableLabel } from './colorMath';
export { deriveAccent, type ThemeColors } from './colors';
export {
  BRAND_SCHEMES,
  type ColorScheme,
  SCHEME_ACCENTS,
  type ThemePalette,
  THEMES,
} from './palettes';
export type { TypographyPreset } from './scales';
export { themedStyles } from './themedStyles';
export {
  getThemePrefs,
  hydrateTheme,
  setColorScheme,
  setCustomAccent,
  setFontScale,
  setRadiusScale,
  setSpacingScale,
  setThemeMode,
  type ThemeMode,
  type ThemePrefs,
  useThemePrefs,
} from './themePrefs';
export { useTheme } from './useTheme';
