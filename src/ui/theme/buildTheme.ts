/*
 * Puts together one theme from a colour scheme, a light or dark mode, an optional accent and
 * factors for sizes. Colours are settled first, and those meant for text are moved until they can
 * be read on what lies behind them. Material, buttons, tags, input and card are then made from
 * that one result, so they agree with each other. Typography and radii are scaled before the
 * buttons, which take their label and corners from them. The factors have no influence on colours.
 */
import { StyleSheet } from 'react-native';

import { ensureContrast, flattenColor, readableLabel, withAlpha } from './colorMath';
import { deriveCustomPalette, paletteToColors, type ThemeColors } from './colors';
import { type ColorScheme, type ResolvedMode, THEMES, type ThemePalette } from './palettes';
import {
  type Radius,
  scaleRadius,
  scaleSpacing,
  scaleTypography,
  type SizeFactors,
  type Typography,
} from './scales';

/** Everything a screen needs to look like the rest of the app. Read it, never change it. */
export type Theme = ReturnType<typeof buildTheme>;

/** The see-through material of bars. Whether it really blurs, `useGlassChrome` says. */
export const MATERIAL_CONFIG = {
  mode: 'glass',
  blurIntensity: 35,
  tintOpacity: { light: 0.16, dark: 0.24 },
  borderWidth: StyleSheet.hairlineWidth,
  shadow: {
    color: '#000',
    offset: { width: 0, height: 2 },
    opacity: { light: 0.06, dark: 0.16 },
    radius: 4,
    elevation: 1,
  },
} as const;

/**
 * The accent counts only in the custom scheme. Factors may be left out singly or altogether and
 * are then 1. Heights and border widths written here don't follow them: a button stays 52 high at
 * any `fontScale`.
 */
export function buildTheme(
  colorScheme: ColorScheme,
  mode: ResolvedMode,
  customAccent?: string,
  { fontScale = 1, radiusScale = 1, spacingScale = 1 }: SizeFactors = {},
) {
  const { palette, colors } = pickColors(colorScheme, mode, customAccent);
  const typography = scaleTypography(fontScale);
  const radius = scaleRadius(radiusScale);

  return {
    palette,
    colors,
    material: buildMaterial(colors, mode),
    spacing: scaleSpacing(spacingScale),
    radius,
    typography,
    buttons: buildButtons(colors, typography, radius),
    tag: buildTags(colors),
    input: {
      container: {
        height: 50,
        borderRadius: radius.xl,
        borderWidth: 1.5,
        borderColor: colors.border,
        backgroundColor: colors.bg,
      },
      containerFocused: { borderColor: colors.borderStrong },
      text: { color: colors.text, fontSize: typography.callout.fontSize },
      placeholderColor: colors.textMuted,
    },
    card: {
      backgroundColor: colors.surface,
      borderRadius: radius.xl,
      borderWidth: 1,
      borderColor: colors.border,
    },
    shadow: buildShadows(mode),
    curve: { continuous: 'continuous', circular: 'circular' } as const,
    hairline: StyleSheet.hairlineWidth,
    mode,
    colorScheme,
  };
}

// A custom accent comes from storage, where it may be any text.
const isHexColor = (text: string | undefined): text is string =>
  text !== undefined && /^#([0-9a-f]{3}|[0-9a-f]{6})$/i.test(text);

/**
 * The order matters: the accent may replace the backgrounds, and contrast has to be measured
 * against the final ones.
 */
function pickColors(colorScheme: ColorScheme, mode: ResolvedMode, customAccent?: string) {
  let palette: ThemePalette = THEMES[colorScheme][mode];
  let colors = paletteToColors(palette);
  // With a missing or malformed accent the stock colours of the custom scheme stay.
  if (colorScheme === 'custom' && isHexColor(customAccent)) {
    // Derived colours lie over the stock ones, so a key that isn't derived keeps its stock value.
    colors = { ...colors, ...deriveCustomPalette(customAccent, mode) };
    // `palette` holds the same colours under other names. Without this copy, whoever reads
    // `palette` would see the stock colours beside a custom accent. The spread leaves the shared
    // object in `THEMES` untouched.
    palette = {
      ...palette,
      bg: colors.bg,
      bgElevated: colors.surface,
      bgSubtle: colors.surfaceMuted,
      textPrimary: colors.text,
      textSecondary: colors.textMuted,
      separator: colors.border,
      separatorOpaque: colors.borderStrong,
      accent: colors.accent,
      accentSoft: colors.accentSoft,
    };
  }

  const { bg, surface, surfaceMuted, accentSoft, dangerSoft, text } = colors;
  const textTertiary = ensureContrast(colors.textTertiary, [bg, surface], text);
  // A soft fill is see-through, so it is flattened before measuring: rgba(14,138,221,0.12) on
  // white becomes #e2f1fb. A text that passes on all of these may stand on the page, a card, a
  // muted area or its own soft fill.
  const everywhere = (softFill: string) => [bg, surface, surfaceMuted, ...onFill(softFill, colors)];
  // `accent` stays as it is for fills, and only `accentText` is moved: the custom light accent
  // #0e8add comes with the text colour #0e68a4. `textTertiary` goes into both sets, so that they
  // don't differ.
  return {
    palette: { ...palette, textTertiary },
    colors: {
      ...colors,
      textTertiary,
      accentText: ensureContrast(colors.accent, everywhere(accentSoft), text),
      merchantNameText: ensureContrast(
        mode === 'dark' ? '#90A8C4' : '#365E87',
        [bg, surfaceMuted],
        text,
      ),
      dangerText: ensureContrast(
        mode === 'dark' ? '#FF8A80' : '#B42318',
        everywhere(dangerSoft),
        text,
      ),
    },
  };
}

/** What lies behind a text on a soft fill, which itself lies on a card or on the page. */
const onFill = (softFill: string, { bg, surface }: ThemeColors) => [
  flattenColor(softFill, surface),
  flattenColor(softFill, bg),
];

/**
 * `solid` is the surface itself, `tint` the same colour made see-through: white in light mode
 * gives rgba(255,255,255,0.16). The offset is copied, so that a theme doesn't share that object
 * with `MATERIAL_CONFIG`.
 */
function buildMaterial({ surface, border }: ThemeColors, mode: ResolvedMode) {
  const { borderWidth, blurIntensity, tintOpacity, shadow } = MATERIAL_CONFIG;
  return {
    solid: surface,
    tint: withAlpha(surface, String(tintOpacity[mode])),
    border,
    borderWidth,
    blurIntensity,
    shadow: {
      shadowColor: shadow.color,
      shadowOffset: { ...shadow.offset },
      shadowOpacity: shadow.opacity[mode],
      shadowRadius: shadow.radius,
      elevation: shadow.elevation,
    },
  };
}

function buildButtons(colors: ThemeColors, typography: Typography, radius: Radius) {
  const { accent, accentSoft, danger, dangerSoft, dangerBorder, bg, surface, border, text } =
    colors;
  // Gives all four kinds the same shape and label style, so that they differ only in fill, border
  // and label colour.
  const button = (
    fill: { backgroundColor: string; borderColor: string; borderWidth: number },
    color: string,
  ) => ({
    container: {
      ...fill,
      borderRadius: radius.pill,
      height: 52,
      alignItems: 'center' as const,
      justifyContent: 'center' as const,
    },
    label: { color, ...typography.button },
    pressedOpacity: 0.88,
    disabledOpacity: 0.35,
  });

  // Each label is measured against what its own button shows. The primary fill is opaque, so its
  // label is picked from a few fixed colours. The other labels keep their hue as far as they can,
  // measured on the soft fill over card and page, or for the ghost on card and page alone.
  return {
    primary: button(
      { backgroundColor: accent, borderColor: accent, borderWidth: 0 },
      readableLabel(accent, colors.onDark),
    ),
    secondary: button(
      { backgroundColor: accentSoft, borderColor: 'transparent', borderWidth: 0 },
      ensureContrast(accent, onFill(accentSoft, colors), text),
    ),
    ghost: button(
      { backgroundColor: 'transparent', borderColor: border, borderWidth: 1 },
      ensureContrast(accent, [bg, surface], text),
    ),
    danger: button(
      { backgroundColor: dangerSoft, borderColor: dangerBorder, borderWidth: 1 },
      ensureContrast(danger, onFill(dangerSoft, colors), text),
    ),
  };
}

function buildTags(colors: ThemeColors) {
  // The text starts from the plain colour of the tag and moves toward the normal text colour until
  // it passes on the soft fill, over a card as well as over the page.
  const tag = (color: string, bg: string, border: string) => ({
    bg,
    border,
    text: ensureContrast(color, onFill(bg, colors), colors.text),
  });
  return {
    success: tag(colors.success, colors.successSoft, colors.successBorder),
    warning: tag(colors.highlight, colors.highlightSoft, colors.highlightBorder),
    danger: tag(colors.danger, colors.dangerSoft, colors.dangerBorder),
    info: tag(colors.info, colors.infoSoft, 'rgba(90,200,250,0.30)'),
    accent: tag(colors.accent, colors.accentSoft, 'transparent'),
  };
}

/**
 * Dark mode takes higher opacities, since a faint black shadow hardly shows on a dark page. `soft`
 * is the very object of `md`, and `float` that of `lg`, so changing one in place would change its
 * twin.
 */
function buildShadows(mode: ResolvedMode) {
  const shadow = (height: number, shadowOpacity: number, radius: number, elevation: number) => ({
    shadowColor: '#000',
    shadowOffset: { width: 0, height },
    shadowOpacity,
    shadowRadius: radius,
    elevation,
  });
  const isDark = mode === 'dark';
  const md = shadow(4, isDark ? 0.22 : 0.08, 16, 2);
  const lg = shadow(8, isDark ? 0.3 : 0.12, 24, 4);
  return { sm: shadow(2, isDark ? 0.16 : 0.06, 4, 1), md, soft: md, lg, float: lg };
}
