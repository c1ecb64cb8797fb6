const LARGEST_SIDE = 240;
const MARK_LENGTH = 28;

/** The side of the square that shows where to hold a code; it leaves a margin in small viewports. */
export const aimingFrameSide = (viewport: { width: number; height: number }) =>
  Math.max(1, Math.min(LARGEST_SIDE, viewport.width - 32, viewport.height - 80));

/** An "L" in each corner of the square, as the path of a drawing. */
export function cornerMarks(side: number) {
  const near = 2.5; // half of the widest stroke
  const far = side - near;
  const length = Math.min(MARK_LENGTH, side / 3); // in a small frame they would meet
  const mark = (x: number, y: number) => {
    const inwards = (edge: number) => (edge === near ? length : side - length);
    return `M${x} ${inwards(y)}V${y}H${inwards(x)}`;
  };
  return [mark(near, near), mark(far, near), mark(near, far), mark(far, far)].join('');
}
