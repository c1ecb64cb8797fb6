export const DOCK_CONFIG = {
  height: 64,
  radius: 32,
  /** Least distance to the sides of the screen. */
  margin: 16,
  paddingVertical: 4,
  compactScale: 0.9,
  compactOpacity: 0.8,
  /** A small dock grows back once nothing has scrolled for this long. */
  idleMs: 800,
  animationMs: 200,
} as const;

const MAX_WIDTH = 600;

/** How far the dock floats above the bottom edge. */
export const dockBottom = (bottomInset: number) => Math.max(bottomInset, 24);

/** The height at the bottom of a tab that the dock may cover. */
export const dockClearance = (bottomInset: number) => DOCK_CONFIG.height + dockBottom(bottomInset);

/** The dock's place between the sides of the screen and their insets. */
export function dockFrame(viewportWidth: number, { left, right }: { left: number; right: number }) {
  const free = viewportWidth - left - right;
  const width = Math.max(0, Math.min(MAX_WIDTH, free - 2 * DOCK_CONFIG.margin));
  return { width, left: left + (free - width) / 2 };
}
