const LARGEST_SIDE = 240;

/** The side of the square that shows where to hold a code; it leaves a margin in small viewports. */
export const aimingFrameSide = (viewport: { width: number; height: number }) =>
  Math.max(1, Math.min(LARGEST_SIDE, viewport.width - 32, viewport.height - 80));
