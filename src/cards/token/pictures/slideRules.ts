const SIDE_MARGIN = 16;
const RATIO = 16 / 9;
const MAX_HEIGHT_SHARE = 0.4;

/** Fills its frame, once that is measured, without taking too much of the screen. */
export function slideWidth(viewport: { width: number; height: number }, frameWidth = Infinity) {
  const widest = Math.min(
    frameWidth,
    viewport.width - 2 * SIDE_MARGIN,
    viewport.height * MAX_HEIGHT_SHARE * RATIO,
  );
  return Math.max(1, Math.floor(widest));
}

/** The page that most of is to be seen, or nothing where the scroller can't say. */
export function pageAt(offset: number, width: number, count: number): number | undefined {
  if (!Number.isFinite(offset)) return undefined;
  return Math.min(Math.max(Math.round(offset / width), 0), count - 1);
}
