/**
 * Converts between hex colours and hue, saturation and value, so that a picker can work on axes a
 * finger can follow. The input must have six hex digits, with or without '#', and the output is
 * lower case with '#'.
 */
type Hsv = [hue: number, saturation: number, value: number];

/** The hue in degrees, the others from 0 to 1. Greys have the hue 0. */
export function hexToHsv(hex: string): Hsv {
  const digits = hex.replace('#', '');
  const [red, green, blue] = [0, 2, 4].map(
    (start) => parseInt(digits.slice(start, start + 2), 16) / 255,
  ) as Hsv;
  const value = Math.max(red, green, blue);
  const delta = value - Math.min(red, green, blue);
  // Black would otherwise divide 0 by 0 and give NaN.
  const saturation = value === 0 ? 0 : delta / value;
  if (delta === 0) return [0, saturation, value];
  // Adding 6 before the remainder keeps the hue from going negative: '#ff00aa' gives -0.667 + 6 =
  // 5.333, hence 320 degrees rather than -40.
  if (value === red) return [60 * (((green - blue) / delta + 6) % 6), saturation, value];
  if (value === green) return [60 * ((blue - red) / delta + 2), saturation, value];
  return [60 * ((red - green) / delta + 4), saturation, value];
}

export function hsvToHex(hue: number, saturation: number, value: number): string {
  const channels = [5, 3, 1].map((offset) => {
    // The offsets 5, 3 and 1 stand for red, green and blue. For 240, 0.5, 0.5 the values of k are
    // 3, 1 and 5, so red and green drop to 0.25 and blue stays at 0.5, which gives '#404080'. The
    // remainder makes 360 equal to 0.
    const k = (offset + hue / 60) % 6;
    const channel = value - value * saturation * Math.max(0, Math.min(k, 4 - k, 1));
    return Math.round(channel * 255)
      .toString(16)
      .padStart(2, '0');
  });
  return `#${channels.join('')}`;
}
