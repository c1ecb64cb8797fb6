const SWIPE_SHARE = 0.25; // of the width, to turn the page

/** The page after a swipe of `dx` points: at most one further. */
export function nextIndexForSwipe(dx: number, index: number, count: number, width: number) {
  const threshold = width * SWIPE_SHARE;
  if (dx <= -threshold && index < count - 1) return index + 1;
  if (dx >= threshold && index > 0) return index - 1;
  return index;
}

/** Keeps the strip of pages from being dragged beyond its ends. */
export const clampStripX = (x: number, count: number, width: number) =>
  Math.max(-(count - 1) * width, Math.min(0, x));
