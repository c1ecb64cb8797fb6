/** What a finger hits without aiming, in points. */
const MIN_TOUCH_TARGET = 48;

export const minTouchTarget = () => MIN_TOUCH_TARGET;

export const touchTargetFrame = () => ({
  minWidth: MIN_TOUCH_TARGET,
  minHeight: MIN_TOUCH_TARGET,
});

/** The `hitSlop` that lets a control be drawn smaller than it can be hit. Browsers ignore it. */
export function touchTargetSlop(width: number, height = width) {
  const missing = (size: number) => Math.max(0, Math.ceil((MIN_TOUCH_TARGET - size) / 2));
  return {
    top: missing(height),
    bottom: missing(height),
    left: missing(width),
    right: missing(width),
  };
}
