// Colours are "#RRGGBB" or "#RGB"; only `flattenColor` also reads "rgba(R,G,B,A)".

type Rgb = [red: number, green: number, blue: number];
type Hsl = { h: number; s: number; l: number };

/** WCAG 2 asks for this ratio between a text and what lies behind it. */
const MIN_CONTRAST = 4.5;
const BLACK = '#000000';
const WHITE = '#FFFFFF';
const INK = '#0B0D10';

export function hexToRgb(color: string): Rgb {
  let digits = color.replace('#', '').trim();
  if (digits.length === 3) digits = digits.replace(/./g, '$&$&');
  const value = parseInt(digits, 16);
  return [(value >> 16) & 255, (value >> 8) & 255, value & 255];
}

const toHex = (channels: number[]) =>
  `#${channels.map((channel) => channel.toString(16).padStart(2, '0')).join('')}`;

/** The alpha is a text, so that it is written with the digits it has here: "0.20", not "0.2". */
export const withAlpha = (color: string, alpha: string) =>
  `rgba(${hexToRgb(color).join(',')},${alpha})`;

export function relativeLuminance(color: string): number {
  const [red, green, blue] = hexToRgb(color).map((channel) => {
    const value = channel / 255;
    return value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4;
  }) as Rgb;
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

export function contrastRatio(a: string, b: string): number {
  const [first, second] = [relativeLuminance(a), relativeLuminance(b)];
  return (Math.max(first, second) + 0.05) / (Math.min(first, second) + 0.05);
}

export function mixHex(from: string, to: string, fraction: number): string {
  const target = hexToRgb(to);
  return toHex(
    hexToRgb(from).map((channel, i) => Math.round(channel + (target[i]! - channel) * fraction)),
  );
}

/** What a see-through colour looks like over an opaque one. */
export function flattenColor(color: string, background: string): string {
  const parts = /^rgba?\((.*)\)$/.exec(color)?.[1]?.split(',').map(Number);
  if (!parts) return color;
  const alpha = parts[3] ?? 1;
  return toHex(
    hexToRgb(background).map((channel, i) => Math.round(parts[i]! * alpha + channel * (1 - alpha))),
  );
}

/**
 * Moves a colour in twenty steps toward the target, only as far as it needs to be read on every
 * background. A colour that can be read already comes back as it was written.
 */
export function ensureContrast(
  color: string,
  backgrounds: readonly string[],
  target: string,
  minimum = MIN_CONTRAST,
): string {
  const passes = (candidate: string) =>
    backgrounds.every((background) => contrastRatio(candidate, background) >= minimum);
  if (passes(color)) return color;
  for (let step = 1; step <= 20; step += 1) {
    const candidate = mixHex(color, target, step / 20);
    if (passes(candidate)) return candidate;
  }
  return target;
}

/** The colour for a text on a filled button or badge. */
export function readableLabel(background: string, preferred = INK): string {
  const readable = [preferred, INK, WHITE].find(
    (candidate) => contrastRatio(candidate, background) >= MIN_CONTRAST,
  );
  return readable ?? BLACK;
}

/** The fill, moved just far enough toward black or white to stand out from its background. */
export function readableFill(fill: string, background: string): string {
  return ensureContrast(fill, [background], relativeLuminance(background) > 0.5 ? BLACK : WHITE);
}

/** Whole degrees and percents. Greys have the hue 0. */
export function hexToHsl(color: string): Hsl {
  const [r, g, b] = hexToRgb(color).map((channel) => channel / 255) as Rgb;
  const max = Math.max(r, g, b);
  const min = Math.min(r, g, b);
  const l = (max + min) / 2;
  if (max === min) return { h: 0, s: 0, l: Math.round(100 * l) };

  const range = max - min;
  const s = range / (l > 0.5 ? 2 - max - min : max + min);
  let h: number;
  if (max === r) h = ((g - b) / range + (g < b ? 6 : 0)) * 60;
  else if (max === g) h = ((b - r) / range + 2) * 60;
  else h = ((r - g) / range + 4) * 60;
  return { h: Math.round(h), s: Math.round(100 * s), l: Math.round(100 * l) };
}

export function hslToHex(h: number, s: number, l: number): string {
  const lightness = l / 100;
  const amplitude = (s / 100) * Math.min(lightness, 1 - lightness);
  return toHex(
    [0, 8, 4].map((offset) => {
      const k = (offset + h / 30) % 12;
      return Math.round(255 * (lightness - amplitude * Math.max(-1, Math.min(k - 3, 9 - k, 1))));
    }),
  );
}
