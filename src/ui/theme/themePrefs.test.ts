/*
 * Checks how theme preferences are loaded, changed and saved, with an in-memory map in place of
 * the device's storage. Each test creates its own store, so no choice carries over to the next.
 */
import { createThemePrefs } from './themePrefs';

/**
 * Must equal the key in themePrefs.ts, or the saved text is never found and the defaults come
 * back.
 */
const KEY = 'tavrin_theme_prefs';
const defaults = {
  colorScheme: 'black',
  mode: 'system',
  fontScale: 1,
  radiusScale: 1,
  spacingScale: 1,
};

function setUp(saved: string | null = null) {
  const stored = new Map(saved === null ? [] : [[KEY, saved]]);
  const prefs = createThemePrefs({
    getItem: async (key) => stored.get(key) ?? null,
    // The map is filled before the promise is returned, so a test can read what was stored right
    // after a setter, without waiting.
    setItem: async (key, value) => void stored.set(key, value),
  });
  return { prefs, readStored: () => JSON.parse(stored.get(KEY)!) };
}

// Fields are judged one by one: fontScale 2 is above 1.4 and radiusScale "1.1" is text, so both
// become 1, while 0.7 lies on the boundary and stays. Unknown fields such as "extra" are dropped.
test.each([
  ['nothing', null, defaults],
  ['broken text', '{"mode":', defaults],
  ['null', 'null', defaults],
  ['a list', '[1]', defaults],
  [
    'fields that nobody offers',
    '{"colorScheme":"neon","mode":"dim","customAccent":7,"fontScale":2,"radiusScale":"1.1","spacingScale":0.7}',
    { ...defaults, spacingScale: 0.7 },
  ],
  [
    'a whole record',
    '{"colorScheme":"custom","mode":"dark","customAccent":"#1D9BF0","fontScale":1.4,"radiusScale":1,"spacingScale":0.9,"extra":1}',
    {
      colorScheme: 'custom',
      mode: 'dark',
      customAccent: '#1D9BF0',
      fontScale: 1.4,
      radiusScale: 1,
      spacingScale: 0.9,
    },
  ],
])('loads %s', async (_, saved, expected) => {
  const { prefs } = setUp(saved);
  await prefs.hydrateTheme();
  expect(prefs.getThemePrefs()).toEqual(expected);
});

test('a change holds at once and is saved; the own accent outlives another scheme', () => {
  const { prefs, readStored } = setUp();
  const seen: string[] = [];
  prefs.subscribe(() => seen.push(prefs.getThemePrefs().colorScheme));

  prefs.setCustomAccent('#1D9BF0');
  prefs.setColorScheme('blue');

  // Picking an own colour also switches to the custom scheme, in a single notification.
  expect(seen).toEqual(['custom', 'blue']);
  expect(readStored()).toEqual({ ...defaults, colorScheme: 'blue', customAccent: '#1D9BF0' });
});

test('a failing storage never reaches the screen', async () => {
  const fail = async () => {
    throw new Error('disk full');
  };
  const prefs = createThemePrefs({ getItem: fail, setItem: fail });
  await prefs.hydrateTheme();
  prefs.setThemeMode('dark');
  expect(prefs.getThemePrefs().mode).toBe('dark');
});
