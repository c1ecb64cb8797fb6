// Fixed light colours and sizes, for the few pieces that look the same in every theme.

export const palette = {
  bg: '#F3F6FA',
  bgElevated: '#FFFFFF',
  bgSubtle: '#E6EBE2',
  bgInverse: '#0B0D10',
  textPrimary: '#0B0D10',
  textSecondary: '#1F2328',
  textTertiary: '#A3AFB9',
  textInverse: '#FFFFFF',
  separator: 'rgba(163,175,185,0.30)',
  separatorOpaque: '#A3AFB9',
  accent: '#0B0D10',
  accentSoft: '#E6EBE2',
  success: '#34C759',
  warning: '#FF9500',
  danger: '#FF3B30',
  info: '#5AC8FA',
  onyx: '#0B0D10',
  graphite: '#1F2328',
  silver: '#A3AFB9',
  ice: '#E6EBE2',
  frost: '#F3F6FA',
  white: '#FFFFFF',
} as const;

/**
 * Opaque colours by state. They are written out here, so a change to `palette` doesn't reach them.
 */
export const iDotColors = {
  standby: '#C7D4E5',
  online: '#BFC8D4',
  syncing: '#9FAFC2',
  linking: '#A9C7C6',
  collaboration: '#C6DED8',
  growth: '#B8B5CC',
  calm: '#AAB8C6',
  verified: '#D5D8DE',
} as const;

/**
 * Weight and family name the same cut twice and have to change together. The family must be the
 * name under which the font was loaded, or the text falls back to another font.
 */
const regular = { fontWeight: '400', fontFamily: 'Inter_400Regular' } as const;
const medium = { fontWeight: '500', fontFamily: 'Inter_500Medium' } as const;
const semiBold = { fontWeight: '600', fontFamily: 'Inter_600SemiBold' } as const;
const bold = { fontWeight: '700', fontFamily: 'Inter_700Bold' } as const;

/**
 * Line heights are 4 to 8 more than their font sizes. The weights are spread in, and what follows
 * a spread wins: `monoLarge` keeps the weight 400 of `regular` but replaces its family.
 */
const textStyles = {
  hero: { fontSize: 48, lineHeight: 56, ...bold },
  largeTitle: { fontSize: 34, lineHeight: 41, ...bold },
  title1: { fontSize: 30, lineHeight: 36, ...semiBold },
  title2: { fontSize: 24, lineHeight: 30, ...semiBold },
  title3: { fontSize: 20, lineHeight: 26, ...medium },
  section: { fontSize: 18, lineHeight: 24, ...semiBold },
  headline: { fontSize: 16, lineHeight: 22, ...semiBold },
  body2: { fontSize: 17, lineHeight: 24, ...regular },
  body: { fontSize: 16, lineHeight: 22, ...regular },
  callout: { fontSize: 15, lineHeight: 20, ...regular },
  button: { fontSize: 15, lineHeight: 20, ...semiBold },
  subhead: { fontSize: 14, lineHeight: 20, ...regular },
  footnote: { fontSize: 13, lineHeight: 18, ...regular },
  caption: { fontSize: 12, lineHeight: 16, ...regular },
  meta: { fontSize: 11, lineHeight: 15, ...regular },
  tiny: { fontSize: 10, lineHeight: 14, ...regular },
  monoLarge: { fontSize: 20, lineHeight: 28, ...regular, fontFamily: 'Menlo' },
} as const;

/**
 * Keeps the names and exact values of the styles for the cast below, which would otherwise have
 * nothing to restore them from.
 */
type TextStyles = typeof textStyles;

/**
 * Adds a letter spacing of 0 to every style, so `body` becomes 16 on 22 with weight 400 and
 * spacing 0. `Object.fromEntries` forgets which names exist, hence the cast; without it a misspelt
 * style name would go unnoticed.
 */
export const type = Object.fromEntries(
  Object.entries(textStyles).map(([name, style]) => [name, { ...style, letterSpacing: 0 }]),
) as { [Name in keyof TextStyles]: TextStyles[Name] & { letterSpacing: number } };

/**
 * In spite of the name these serve both phones: iOS draws the `shadow...` values, Android goes by
 * `elevation`. That is why `none` has to set both to 0.
 */
export const iosShadow = {
  card: {
    shadowColor: '#000',
    shadowOffset: { width: 0, height: 4 },
    shadowOpacity: 0.04,
    shadowRadius: 16,
    elevation: 2,
  },
  cardStrong: {
    shadowColor: '#000',
    shadowOffset: { width: 0, height: 8 },
    shadowOpacity: 0.08,
    shadowRadius: 24,
    elevation: 4,
  },
  none: { shadowOpacity: 0, elevation: 0 },
} as const;

/**
 * The same colours and text styles by their role. Plain colours mostly point to `palette`, but the
 * see-through ones repeat its channels by hand: `highlightSoft` is 255,149,0 because `warning` is
 * #FF9500, so a new `warning` needs new soft and border values as well. The text styles come
 * straight from `textStyles` and lack the letter spacing that `type` adds. `hero`, `body2`, `tiny`
 * and `monoLarge` are not offered here. Names such as `_2xs` start with an underscore because an
 * identifier can't start with a digit.
 */
export const consumerTokens = {
  colors: {
    bg: palette.bg,
    surface: palette.bgElevated,
    surfaceMuted: palette.bgSubtle,
    surfaceStrong: palette.bg,
    border: palette.separator,
    borderStrong: palette.separatorOpaque,
    text: palette.textPrimary,
    textMuted: palette.textSecondary,
    onDark: palette.textInverse,
    onDarkMuted: 'rgba(255,255,255,0.65)',
    accent: palette.accent,
    accentSoft: palette.accentSoft,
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
    cameraMask: 'rgba(0,0,0,0.72)',
  },
  shadow: {
    soft: {
      shadowColor: '#000',
      shadowOffset: { width: 0, height: 8 },
      shadowOpacity: 0.04,
      shadowRadius: 20,
      elevation: 2,
    },
  },
  radius: { _2xs: 2, xs: 4, sm: 8, md: 12, lg: 16, xl: 20, pill: 999 },
  spacing: {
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
  },
  typography: {
    largeTitle: textStyles.largeTitle,
    title1: textStyles.title1,
    title2: textStyles.title2,
    title3: textStyles.title3,
    section: textStyles.section,
    headline: textStyles.headline,
    body: textStyles.body,
    callout: textStyles.callout,
    button: textStyles.button,
    subhead: textStyles.subhead,
    footnote: textStyles.footnote,
    caption: textStyles.caption,
    meta: textStyles.meta,
  },
} as const;
