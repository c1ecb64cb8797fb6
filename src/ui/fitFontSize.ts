export const SMALLEST_FONT_SIZE = 13;

/** The largest size up to `fontSize` at which a bold line of text fits into `width`, or the smallest. */
export function fitFontSize(text: string, width: number, fontSize: number) {
  const fitting = Math.floor(
    width / Array.from(text, widthOf).reduce((sum, each) => sum + each, 0),
  );
  return Math.min(fontSize, Math.max(SMALLEST_FONT_SIZE, fitting));
}

// Widths in Inter's semi-bold face, as parts of the font's size. A browser can't shrink a text by itself.
function widthOf(letter: string) {
  if (letter > '\u2E7F') return 1; // Chinese
  if (/[fijlrtI .,:;·'’!()]/.test(letter)) return 0.33;
  return /[A-Zmw@…]/.test(letter) ? 0.78 : 0.61;
}
