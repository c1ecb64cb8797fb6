/*
 * Turns palette colours into the roles that screens paint with. paletteToColors maps a full
 * palette, while deriveAccent and deriveCustomPalette start from a single hex colour and return
 * only some of the same keys, so their results can lie over a full set but not replace one. None
 * of them keeps state; the colour arithmetic comes from colorMath.
 */
import { hexToHsl, hslToHex, readableLabel, withAlpha } from './colorMath';
import type { ResolvedMode, ThemePalette } from './palettes';

/** What a colour is for. Screens paint with these rather than with the palette. */
export type ThemeColors = ReturnType<typeof paletteToColors>;

/**
 * ThemeColors is inferred from this object, so a key added here becomes part of the type. The
 * literal colours don't depend on the palette and stay the same in both modes.
 */
export const paletteToColors = (palette: ThemePalette) => ({
  bg: palette.bg,
  surface: palette.bgElevated,
  surfaceMuted: palette.bgSubtle,
  surfaceStrong: palette.bg,
  border: palette.separator,
  borderStrong: palette.separatorOpaque,
  text: palette.textPrimary,
  textMuted: palette.textSecondary,
  textTertiary: palette.textTertiary,
  onDark: palette.textInverse,
  onDarkMuted: 'rgba(255,255,255,0.65)',
  accent: palette.accent,
  accentSoft: palette.accentSoft,
  accentText: palette.accent,
  merchantNameText: '#365E87',
  highlight: palette.warning,
  highlightSoft: 'rgba(255,149,0,0.12)',
  highlightBorder: 'rgba(255,149,0,0.30)',
  success: palette.success,
  successSoft: 'rgba(52,199,89,0.12)',
  successBorder: 'rgba(52,199,89,0.30)',
  info: palette.info,
  infoSoft: 'rgba(90,200,250,0.12)',
  violet: '#5856D6',
  violetSoft: 'rgba(88,86,214,0.12)',
  danger: palette.danger,
  dangerSoft: 'rgba(255,59,48,0.10)',
  dangerBorder: 'rgba(255,59,48,0.28)',
  dangerText: palette.danger,
  cameraMask: 'rgba(0,0,0,0.72)',
});

/**
 * Both derive functions share these, so their soft fills are equally strong.
 */
const softAlphas = { light: '0.12', dark: '0.22' };

/** The fill and the label that go with an accent, for screens that preview one. */
export const deriveAccent = (accent: string, mode: ResolvedMode) => ({
  accent,
  accentSoft: withAlpha(accent, softAlphas[mode]),
  accentText: readableLabel(accent),
});

/** A whole look from the one colour that the user picked: its hue, toned down for large areas. */
export function deriveCustomPalette(picked: string, mode: ResolvedMode) {
  const { h, s, l } = hexToHsl(picked);
  if (mode === 'light') {
    // A pick with lightness up to 52 is kept; a paler one would fade on a light page, so s 30, l
    // 70 becomes s 55, l 46.
    const accent = l <= 52 ? picked : hslToHex(h, Math.max(s, 55), 46);
    // The page takes a capped share of the pick's saturation: s 40 gives 6, while s 80 would give
    // 12 and stops at 10.
    const bg = hslToHex(h, Math.min(0.15 * s, 10), 96);
    return {
      accent,
      accentSoft: withAlpha(accent, softAlphas.light),
      bg,
      surfaceMuted: hslToHex(h, Math.min(0.25 * s, 18), 92),
      surfaceStrong: bg,
      border: withAlpha(picked, '0.20'),
      borderStrong: hslToHex(h, Math.min(0.35 * s, 25), 76),
      text: hslToHex(h, Math.min(0.45 * s, 38), 9),
      textMuted: hslToHex(h, Math.min(0.3 * s, 25), 22),
    };
  }
  // The mirror of light mode: a pick darker than 62 would sink into the page, so s 90, l 40
  // becomes s 80, l 66.
  const accent = l >= 62 ? picked : hslToHex(h, Math.min(s, 80), 66);
  const bg = hslToHex(h, Math.min(0.2 * s, 14), 7);
  return {
    accent,
    accentSoft: withAlpha(accent, softAlphas.dark),
    bg,
    surface: hslToHex(h, Math.min(0.18 * s, 13), 11),
    surfaceMuted: hslToHex(h, Math.min(0.2 * s, 14), 15),
    surfaceStrong: bg,
    border: withAlpha(picked, '0.15'),
    borderStrong: hslToHex(h, Math.min(0.22 * s, 17), 27),
    text: hslToHex(h, Math.min(0.12 * s, 10), 91),
    textMuted: hslToHex(h, Math.min(0.08 * s, 7), 65),
  };
}
