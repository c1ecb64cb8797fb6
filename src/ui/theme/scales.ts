/** Factors that the user sets in the appearance settings; a missing one counts as 1. */
export type SizeFactors = { fontScale?: number; radiusScale?: number; spacingScale?: number };

const spacing = {
  _2xs: 2,
  xs: 4,
  sm: 8,
  md: 12,
  lg: 16,
  xl: 20,
  _2xl: 24,
  _3xl: 28,
  _4xl: 32,
  _5xl: 40,
  _6xl: 48,
};

/**
 * At 999 the ends of an ordinary control are fully round, whatever its height.
 */
const radius = { _2xs: 2, xs: 4, sm: 8, md: 12, lg: 16, xl: 20, button: 30, pill: 999 };

/**
 * Each weight is a font family of its own, so these names must match the ones under which the
 * fonts are loaded.
 */
const faces = {
  '400': 'Inter_400Regular',
  '500': 'Inter_500Medium',
  '600': 'Inter_600SemiBold',
  '700': 'Inter_700Bold',
} as const;

const preset = (fontSize: number, lineHeight: number, fontWeight: keyof typeof faces = '400') => ({
  fontSize,
  fontWeight,
  lineHeight,
  fontFamily: faces[fontWeight] as string,
  letterSpacing: 0,
});

const typography = {
  largeTitle: preset(34, 41, '700'),
  title1: preset(30, 36, '600'),
  title2: preset(24, 30, '600'),
  title3: preset(20, 26, '500'),
  section: preset(18, 24, '600'),
  body2: preset(17, 24),
  headline: preset(16, 22, '600'),
  body: preset(16, 22),
  callout: preset(15, 20),
  button: preset(15, 20, '600'),
  subhead: preset(14, 20),
  footnote: preset(13, 18),
  caption: preset(12, 16),
  meta: preset(11, 15),
  tiny: preset(10, 14),
};

type Spacing = typeof spacing;
export type Radius = typeof radius;
export type Typography = typeof typography;
export type TypographyPreset = keyof Typography;

/**
 * Builds a new record and leaves the base one alone. The cast is unchecked: change must return the
 * same kind of value that it was given.
 */
const mapValues = <T extends object>(record: T, change: (value: T[keyof T]) => unknown) =>
  Object.fromEntries(Object.entries(record).map(([key, value]) => [key, change(value)])) as T;

/**
 * Whole numbers keep edges crisp. Even the smallest step survives the lowest factor: 2 * 0.7 = 1.4
 * becomes 1, not 0.
 */
export const scaleSpacing = (factor: number): Spacing =>
  mapValues(spacing, (value) => Math.round(value * factor));

/**
 * pill comes after the spread to undo its scaling, which would make it 699 at 0.7.
 */
export const scaleRadius = (factor: number): Radius => ({
  ...mapValues(radius, (value) => Math.round(value * factor)),
  pill: radius.pill,
});

/**
 * Size and line height are rounded separately: body at 1.4 goes from 16/22 to 22/31.
 */
export const scaleTypography = (factor: number): Typography =>
  mapValues(typography, (style) => ({
    ...style,
    fontSize: Math.round(style.fontSize * factor),
    lineHeight: Math.round(style.lineHeight * factor),
  }));
