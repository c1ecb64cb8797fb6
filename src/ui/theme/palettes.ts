/**
 * Expands compact rows of colours into a full light and dark palette for each scheme, once, when
 * the module loads. This list is the root: the ColorScheme type follows from it, the rows must
 * cover it, and forEachScheme walks it to build both lookup tables at the end. toPalette joins a
 * row with the status colours of its mode and fills the remaining fields from the row itself.
 * SCHEME_ACCENTS reads the finished THEMES, so it has to come after it.
 */
export const COLOR_SCHEMES = [
  'black',
  'blue',
  'slate',
  'custom',
  'purple',
  'mint',
  'orange',
  'green',
  'rose',
  'teal',
  'gold',
  'gray',
  'stone',
  'brown',
] as const;
/**
 * A name added to the list doesn't compile until rows has it in both modes. A name taken out is no
 * longer recognised in saved preferences, which then fall back to the default scheme.
 */
export type ColorScheme = (typeof COLOR_SCHEMES)[number];

/** The schemes that carry the brand; the others are the user's fancy. */
export const BRAND_SCHEMES = ['black', 'blue', 'slate'] as const satisfies readonly ColorScheme[];

/** What is drawn; the user may also leave the choice to the system (see `ThemeMode`). */
export type ResolvedMode = 'light' | 'dark';

/** The colours of one scheme in one mode: "#RRGGBB", or "rgba(R,G,B,A)" where they are see-through. */
export type ThemePalette = {
  bg: string;
  bgElevated: string;
  bgSubtle: string;
  bgInverse: string;
  textPrimary: string;
  textSecondary: string;
  textTertiary: string;
  /**
   * Text on inverted areas: white in light mode, the page's own background in dark mode, where the
   * inverted areas are pale.
   */
  textInverse: string;
  /**
   * See-through, so the line takes on some of whatever lies beneath it; separatorOpaque is the
   * solid counterpart for places where that would show.
   */
  separator: string;
  separatorOpaque: string;
  accent: string;
  /**
   * Either a solid colour or a see-through one, depending on the scheme, so code that expects
   * "#RRGGBB" can't rely on it.
   */
  accentSoft: string;
  success: string;
  warning: string;
  danger: string;
  info: string;
  /**
   * This and the next four repeat other fields and follow the mode despite their names: onyx is
   * the primary text colour, so the black scheme has '#0B0D10' in light mode but the pale
   * '#E8ECEF' in dark mode.
   */
  onyx: string;
  graphite: string;
  silver: string;
  ice: string;
  frost: string;
  /**
   * Unlike the five names above, this one is the same in both modes.
   */
  white: string;
};

/**
 * Colours are told apart by position alone. Since each is a plain string, two swapped entries
 * still compile and merely paint the wrong thing, so this order, the column heads over the rows
 * and the destructuring in toPalette must change together. It also differs from the order of
 * ThemePalette: separatorOpaque stands before accent, and separator comes last.
 */
type Row = [
  bg: string,
  bgElevated: string,
  bgSubtle: string,
  bgInverse: string,
  textPrimary: string,
  textSecondary: string,
  textTertiary: string,
  separatorOpaque: string,
  accent: string,
  separator: string,
];

// prettier-ignore
const rows: Record<ColorScheme, Record<ResolvedMode, Row>> = {
  //        bg         elevated   subtle     inverse    primary    secondary  tertiary   sep.opaque accent     separator
  black: {
    light: ['#F3F6FA', '#FFFFFF', '#E6EBE2', '#0B0D10', '#0B0D10', '#1F2328', '#A3AFB9', '#A3AFB9', '#0B0D10', 'rgba(163,175,185,0.30)'],
    dark:  ['#0B0D10', '#1F2328', '#2A2D33', '#F3F6FA', '#E8ECEF', '#A3AFB9', '#5A636D', '#3A3D42', '#E8ECEF', 'rgba(255,255,255,0.08)'],
  },
  blue: {
    light: ['#EEF4FF', '#FFFFFF', '#DCECFB', '#0A6FB8', '#0B1525', '#1E3A5F', '#7BA3CC', '#B0C9E8', '#1D9BF0', 'rgba(123,163,204,0.28)'],
    dark:  ['#071629', '#0E2140', '#15314F', '#4DB0FF', '#D6E8FF', '#8AB2DC', '#3E6490', '#1E3A5F', '#4DB0FF', 'rgba(74,144,226,0.20)'],
  },
  slate: {
    light: ['#F1F5F9', '#FFFFFF', '#E2E8F0', '#0F172A', '#0F172A', '#475569', '#94A3B8', '#CBD5E1', '#2563EB', 'rgba(148,163,184,0.30)'],
    dark:  ['#0B1120', '#0F172A', '#1E293B', '#E2E8F0', '#E2E8F0', '#94A3B8', '#64748B', '#334155', '#60A5FA', 'rgba(255,255,255,0.08)'],
  },
  custom: {
    light: ['#F5F5F7', '#FFFFFF', '#ECECEF', '#1C1C1E', '#1C1C1E', '#3A3A3C', '#8E8E93', '#C7C7CC', '#1D9BF0', 'rgba(142,142,147,0.28)'],
    dark:  ['#1C1C1E', '#2C2C2E', '#3A3A3C', '#E5E5EA', '#EBEBF0', '#AEAEB2', '#636366', '#48484A', '#1D9BF0', 'rgba(255,255,255,0.10)'],
  },
  purple: {
    light: ['#F0EEFF', '#FFFFFF', '#E3DEFF', '#3634A3', '#120A28', '#2D1A5E', '#9E8FC7', '#C4B6E8', '#5856D6', 'rgba(158,143,199,0.28)'],
    dark:  ['#0E0720', '#1A1038', '#231445', '#9B97FF', '#E5E0FF', '#A89DD6', '#5A4D80', '#2D1A5E', '#9B97FF', 'rgba(136,117,212,0.20)'],
  },
  mint: {
    light: ['#F2FAF4', '#FFFFFF', '#D9F0DF', '#1A7A3C', '#0A2115', '#1B4D2E', '#6FAD82', '#A8D5B5', '#2DA84F', 'rgba(111,173,130,0.28)'],
    dark:  ['#081209', '#0F2415', '#163320', '#C8EDD0', '#C8EDD0', '#78B88A', '#3A6B47', '#1B4D2E', '#4EC97A', 'rgba(78,184,120,0.20)'],
  },
  orange: {
    light: ['#FFF6EE', '#FFFFFF', '#FFE6CC', '#C44F00', '#1F0A00', '#4D1F00', '#CC8A50', '#F0C090', '#FF6B00', 'rgba(204,138,80,0.28)'],
    dark:  ['#150700', '#261200', '#3D1E00', '#FFE6CC', '#FFE8CC', '#D4965A', '#804D2A', '#4D2800', '#FF8C42', 'rgba(212,150,90,0.20)'],
  },
  green: {
    light: ['#E6F3E8', '#FFFFFF', '#BFD9C4', '#004D1A', '#001409', '#003314', '#3A7D4D', '#8BBF97', '#005C22', 'rgba(58,125,77,0.28)'],
    dark:  ['#001007', '#002610', '#003D1A', '#B8DEC0', '#B8DEC0', '#52996A', '#235233', '#003314', '#25C45A', 'rgba(40,160,80,0.20)'],
  },
  rose: {
    light: ['#FFF0F3', '#FFFFFF', '#FFDAE4', '#C4002D', '#1F000A', '#500020', '#CC6680', '#EFAABB', '#FF375F', 'rgba(204,102,128,0.28)'],
    dark:  ['#170007', '#2C0015', '#420020', '#FFD6E2', '#FFD6E2', '#D4708A', '#7A3A4D', '#500020', '#FF6B8A', 'rgba(212,112,138,0.20)'],
  },
  teal: {
    light: ['#EBF9F8', '#FFFFFF', '#C6EFED', '#007B76', '#001A19', '#00413E', '#5AABA7', '#9FD4D1', '#00C7BE', 'rgba(90,171,167,0.28)'],
    dark:  ['#001413', '#002625', '#003D3A', '#A0E8E5', '#A0E8E5', '#4AADA8', '#1E6B67', '#00413E', '#00DDD4', 'rgba(40,180,175,0.20)'],
  },
  gold: {
    light: ['#FDF8EA', '#FFFFFF', '#F5E9C0', '#8A6A00', '#1A1200', '#4D3800', '#B89440', '#E2CC7C', '#C9A227', 'rgba(184,148,64,0.28)'],
    dark:  ['#130E00', '#221900', '#342800', '#F5E9C0', '#F5E9C0', '#C8A040', '#7A5F1A', '#4D3800', '#E8B830', 'rgba(200,160,64,0.20)'],
  },
  gray: {
    light: ['#F5F5F7', '#FFFFFF', '#E5E5EA', '#48484A', '#1C1C1E', '#3A3A3C', '#8E8E93', '#C7C7CC', '#6D6D72', 'rgba(142,142,147,0.28)'],
    dark:  ['#1C1C1E', '#2C2C2E', '#3A3A3C', '#E5E5EA', '#EBEBF0', '#AEAEB2', '#636366', '#48484A', '#AEAEB2', 'rgba(255,255,255,0.10)'],
  },
  stone: {
    light: ['#F5F0EB', '#FFFFFF', '#EAE0D6', '#5C4E40', '#1A1410', '#3D3028', '#9C8C7E', '#C8B8A8', '#9C8C7E', 'rgba(156,140,126,0.28)'],
    dark:  ['#16120F', '#251E18', '#352C24', '#EAE0D6', '#EAD8C8', '#B4A496', '#6B5A4E', '#3D3028', '#B4A496', 'rgba(180,164,150,0.20)'],
  },
  brown: {
    light: ['#FAF3EC', '#FFFFFF', '#F0E0CC', '#6B3A1E', '#1E0E05', '#4A2210', '#AA7850', '#D9A87A', '#8B6343', 'rgba(170,120,80,0.28)'],
    dark:  ['#160A02', '#271400', '#3D2010', '#F0DCC4', '#F0DCC4', '#C4935A', '#7A4E28', '#4A2210', '#A57850', 'rgba(196,147,90,0.20)'],
  },
};

/**
 * These depend on the mode but not on the scheme, so success or danger looks alike whichever
 * scheme is chosen. toPalette spreads them in, so the keys must be named as in ThemePalette.
 */
const statusColors = {
  light: { success: '#34C759', warning: '#FF9500', danger: '#FF3B30', info: '#5AC8FA' },
  dark: { success: '#30D158', warning: '#FF9F0A', danger: '#FF453A', info: '#64D2FF' },
};

/** Everywhere else the soft accent is the subtle background. */
const softAccents: Partial<Record<ColorScheme, Partial<Record<ResolvedMode, string>>>> = {
  slate: { light: '#DBEAFE' },
  custom: { light: 'rgba(29,155,240,0.12)', dark: 'rgba(29,155,240,0.22)' },
};

/**
 * For slate in dark mode, the row gives bg '#0B1120', which also becomes textInverse, and
 * accentSoft falls back to bgSubtle '#1E293B', because slate has a soft accent of its own for
 * light mode only. In light mode the same scheme gets '#DBEAFE' and white inverse text.
 */
function toPalette(scheme: ColorScheme, mode: ResolvedMode): ThemePalette {
  const [
    bg,
    bgElevated,
    bgSubtle,
    bgInverse,
    textPrimary,
    textSecondary,
    textTertiary,
    separatorOpaque,
    accent,
    separator,
  ] = rows[scheme][mode];
  // The soft accent can be missing at two levels: the optional chaining covers a scheme without an
  // entry, and the fallback also covers an entry that lacks this mode.
  return {
    bg,
    bgElevated,
    bgSubtle,
    bgInverse,
    textPrimary,
    textSecondary,
    textTertiary,
    textInverse: mode === 'dark' ? bg : '#FFFFFF',
    separator,
    separatorOpaque,
    accent,
    accentSoft: softAccents[scheme]?.[mode] ?? bgSubtle,
    ...statusColors[mode],
    onyx: textPrimary,
    graphite: textSecondary,
    silver: textTertiary,
    ice: bgSubtle,
    frost: bg,
    white: '#FFFFFF',
  };
}

/**
 * Object.fromEntries knows its keys only as strings, so the cast restores the scheme names. It
 * holds because the map runs over the whole of COLOR_SCHEMES, leaving no scheme without a value.
 */
const forEachScheme = <T>(make: (scheme: ColorScheme) => T) =>
  Object.fromEntries(COLOR_SCHEMES.map((scheme) => [scheme, make(scheme)])) as Record<
    ColorScheme,
    T
  >;

/**
 * Looking up the same scheme and mode gives the same object each time, shared by all who read it,
 * so a palette must be copied before it is changed.
 */
export const THEMES = forEachScheme((scheme) => ({
  light: toPalette(scheme, 'light'),
  dark: toPalette(scheme, 'dark'),
}));

/** The swatch that stands for a scheme where people choose one. */
export const SCHEME_ACCENTS = forEachScheme((scheme) => THEMES[scheme].light.accent);
