/*
 * Pins down the colours and sizes that `buildTheme` returns, and the contrast rules beneath them.
 * Some tests compare exact values for chosen schemes. Another goes through every scheme in both
 * modes, with several accents for the custom one, and collects the texts that can't be read. The
 * last ones call the colour helpers directly, with backgrounds on which the first choice fails.
 */
import { buildTheme, type Theme } from './buildTheme';
import { contrastRatio, flattenColor, readableFill, readableLabel } from './colorMath';
import { COLOR_SCHEMES, type ColorScheme, type ResolvedMode, THEMES } from './palettes';

// Jest lifts this above the imports. It has to come first, as buildTheme.ts reads `hairlineWidth`
// while it loads.
jest.mock('react-native', () => ({ StyleSheet: { hairlineWidth: 0.5 } }));

/**
 * Partial, because a case lists only the colours it is about; `toMatchObject` ignores the rest.
 */
type Colors = Partial<Theme['colors']>;

// The case of the letters matters: a colour that had to be moved comes back in small letters, as
// #666e75, while one that passed keeps its spelling, as #B42318. The last two rows show accents
// that don't count: "sky blue" is no hex colour, so the stock custom colours remain, and the blue
// scheme ignores an accent altogether.
test.each<[ColorScheme, ResolvedMode, string | undefined, Colors]>([
  [
    'black',
    'light',
    undefined,
    {
      textTertiary: '#666e75',
      accentText: '#0B0D10',
      merchantNameText: '#365E87',
      dangerText: '#B42318',
    },
  ],
  [
    'black',
    'dark',
    undefined,
    { textTertiary: '#858c94', merchantNameText: '#90A8C4', dangerText: '#FF8A80' },
  ],
  ['blue', 'light', undefined, { accentText: '#176ca9' }],
  [
    'green',
    'light',
    undefined,
    { textTertiary: '#37784a', merchantNameText: '#335a81', dangerText: '#ab2217' },
  ],
  [
    'custom',
    'light',
    '#1D9BF0',
    {
      accent: '#0e8add',
      accentSoft: 'rgba(14,138,221,0.12)',
      accentText: '#0e68a4',
      bg: '#f4f5f6',
      surface: '#FFFFFF',
      surfaceMuted: '#e7ebee',
      surfaceStrong: '#f4f5f6',
      border: 'rgba(29,155,240,0.20)',
      borderStrong: '#b3c5d1',
      text: '#0e1920',
      textMuted: '#2a3b46',
    },
  ],
  [
    'custom',
    'dark',
    '#1D9BF0',
    {
      accent: '#63b6ee',
      accentSoft: 'rgba(99,182,238,0.22)',
      accentText: '#63b6ee',
      bg: '#0f1214',
      surface: '#181d20',
      surfaceMuted: '#21272c',
      border: 'rgba(29,155,240,0.15)',
      borderStrong: '#394751',
      text: '#e6e9ea',
      textMuted: '#a0a7ac',
    },
  ],
  ['custom', 'light', '#FFFFFF', { accent: '#b63535' }],
  ['custom', 'dark', '#FFFFFF', { accent: '#FFFFFF' }],
  ['custom', 'light', 'sky blue', { accent: '#1D9BF0', bg: '#F5F5F7' }],
  ['blue', 'light', '#FF0000', { accent: '#1D9BF0' }],
])('%s in %s with the accent %s', (scheme, mode, accent, expected) => {
  expect(buildTheme(scheme, mode, accent).colors).toMatchObject(expected);
});

// Buttons and tags move `danger` itself rather than reuse `dangerText`, so here they get #c23028
// where the table above has #B42318. The list of tags also depends on the order in which
// `buildTags` returns them.
test('labels of buttons and tags start from the plain colours', () => {
  const black = buildTheme('black', 'light');
  expect(Object.values(black.tag).map(({ text }) => text)).toEqual([
    '#227338',
    '#915807',
    '#c23028',
    '#336b85',
    '#0B0D10',
  ]);
  expect(labelsOf(black)).toMatchObject({ primary: '#FFFFFF', danger: '#c23028' });
  expect(labelsOf(buildTheme('black', 'dark'))).toMatchObject({
    primary: '#0B0D10',
    danger: '#fd564c',
  });
  // White reaches only about 3 to 1 on this blue, so the primary label turns to ink. The secondary
  // label is darker than the ghost one because it must also be read on the soft accent fill.
  expect(labelsOf(buildTheme('blue', 'light'))).toMatchObject({
    primary: '#0B0D10',
    secondary: '#176ca9',
    ghost: '#1873b3',
  });
});

// `silver` and `onyx` are not among the keys that `pickColors` rewrites, so they keep the values
// of the scheme even where `textTertiary` or the text colour changes.
test('the palette follows the enforced and the custom colours, except for its named tones', () => {
  expect(buildTheme('black', 'light').palette).toMatchObject({
    textTertiary: '#666e75',
    silver: '#A3AFB9',
  });
  expect(buildTheme('custom', 'dark', '#1D9BF0').palette).toMatchObject({
    bg: '#0f1214',
    bgElevated: '#181d20',
    textPrimary: '#e6e9ea',
    onyx: THEMES.custom.dark.onyx,
  });
});

test('every text can be read on all that may lie behind it', () => {
  // Undefined leaves the stock colours in place, and "#00f" also tries the short notation. The
  // others are extremes of lightness and a middle grey, which has little contrast to either end.
  const accents = [undefined, '#ffff00', '#00f', '#808080', '#000000', '#ffffff'];
  // Failures are gathered into one list instead of stopping at the first, so a broken palette
  // shows each scheme, mode, accent and text at once.
  const unreadable = COLOR_SCHEMES.flatMap((scheme) =>
    (['light', 'dark'] as const).flatMap((mode) =>
      (scheme === 'custom' ? accents : [undefined]).flatMap((accent) =>
        unreadableTexts(buildTheme(scheme, mode, accent)).map((name) => [
          scheme,
          mode,
          accent,
          name,
        ]),
      ),
    ),
  );
  expect(unreadable).toEqual([]);
});

/**
 * Returns the names of the texts that fail. The backgrounds are listed here by hand, so a new text
 * or a new place for an old one has to be added to be covered.
 */
function unreadableTexts({ colors, tag, buttons }: Theme) {
  const { bg, surface, surfaceMuted } = colors;
  const on = (fill: string) => [flattenColor(fill, surface), flattenColor(fill, bg)];
  // `text` has to pass too: the other colours are moved toward it, and `ensureContrast` falls back
  // on it without a further check.
  const texts: [name: string, color: string, backgrounds: string[]][] = [
    ['text', colors.text, [bg, surface, surfaceMuted]],
    ['textTertiary', colors.textTertiary, [bg, surface]],
    ['accentText', colors.accentText, [bg, surface, surfaceMuted, ...on(colors.accentSoft)]],
    ['dangerText', colors.dangerText, [bg, surface, surfaceMuted, ...on(colors.dangerSoft)]],
    ['merchantNameText', colors.merchantNameText, [bg, surfaceMuted]],
    ['primary button', buttons.primary.label.color, [colors.accent]],
    ['ghost button', buttons.ghost.label.color, [bg, surface]],
    ['secondary button', buttons.secondary.label.color, on(colors.accentSoft)],
    ['danger button', buttons.danger.label.color, on(colors.dangerSoft)],
    ...Object.entries(tag).map(([name, { text, bg: fill }]): (typeof texts)[number] => [
      `${name} tag`,
      text,
      on(fill),
    ]),
  ];
  // A single background below the minimum is enough to report a text. The 4.5 is written out, so
  // lowering the minimum in colorMath.ts would make this test fail rather than follow along.
  return texts
    .filter(([, color, behind]) => behind.some((each) => contrastRatio(color, each) < 4.5))
    .map(([name]) => name);
}

const labelsOf = ({ buttons }: Theme) =>
  Object.fromEntries(Object.entries(buttons).map(([name, { label }]) => [name, label.color]));

// For example 34 * 0.85 = 28.9 gives 29, and 34 * 1.2 = 40.8 gives 41. The label of a button
// shrinks too, as it is spread from the scaled typography. A factor left out counts as 1.
test('sizes follow their factors, rounded half up; the pill stays round', () => {
  const small = buildTheme('black', 'light', undefined, { fontScale: 0.85, radiusScale: 0.7 });
  expect(small.typography).toMatchObject({
    body: { fontSize: 14, lineHeight: 19 },
    largeTitle: { fontSize: 29, lineHeight: 35 },
    tiny: { fontSize: 9, lineHeight: 12 },
  });
  expect(small.radius).toMatchObject({ xl: 14, button: 21, pill: 999 });
  expect(small.buttons.primary.label.fontSize).toBe(13);

  const large = buildTheme('black', 'light', undefined, { fontScale: 1.2, spacingScale: 1.2 });
  expect(large.typography.largeTitle).toMatchObject({ fontSize: 41, lineHeight: 49 });
  expect(large.spacing).toMatchObject({ lg: 19, _6xl: 58 });
});

// White has about 2.2 to 1 on the orange, so ink replaces it. On #787878 both ink and white stay
// near 4.4, just short of 4.5, and only pure black passes. Undefined makes ink the preferred
// colour.
test.each([
  ['#FF9500', '#FFFFFF', '#0B0D10'],
  ['#0B0D10', '#FFFFFF', '#FFFFFF'],
  ['#787878', undefined, '#000000'],
])('a label on %s that should be %s is %s', (background, preferred, label) => {
  expect(readableLabel(background, preferred)).toBe(label);
});

test('a fill moves only as far as it must to stand out', () => {
  // White is a light background, so the fill goes toward black. It passes at the third of twenty
  // steps: 255 * 0.85 is 217, or d9. The second fill passes at once and comes back as written.
  expect(readableFill('#FF3B30', '#FFFFFF')).toBe('#d93229');
  expect(readableFill('#B42318', '#FFFFFF')).toBe('#B42318');
});
