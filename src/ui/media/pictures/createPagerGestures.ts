import { clampStripX, nextIndexForSwipe } from './pagerRules';

export type Point = { x: number; y: number };
/** How the shown picture lies: its scale, and its offset from the middle in points. */
export type Zoom = Point & { scale: number };

/** What the gestures ask for. "move" happens at once, the others take their time. */
export type PagerView = {
  moveStrip(x: number): void;
  slideStrip(x: number): void;
  movePicture(zoom: Zoom): void;
  animatePicture(zoom: Zoom): void;
  showPage(index: number): void;
  close(): void;
};

const MAX_SCALE = 4;
const DOUBLE_TAP_SCALE = 2.5;
const DOUBLE_TAP_MS = 280;
const LONGEST_TAP_MS = 250;
const TAP_TOLERANCE = 6;
const SWIPE_START = 4;
const UNZOOMED: Zoom = { scale: 1, x: 0, y: 0 };

const clamp = (value: number, limit: number) => Math.max(-limit, Math.min(limit, value));

/**
 * Reads the touches on the pages: a tap closes, two taps zoom, one finger turns pages or moves a
 * zoomed picture, two fingers pinch. Distances `dx` and `dy` count from the touch-down.
 */
export function createPagerGestures(view: PagerView) {
  const size = { width: 0, height: 0 };
  let count = 0;
  let index = 0;
  let zoom = UNZOOMED;

  // "outdated": it began on other pictures or another screen size, so it no longer counts.
  let gesture: 'none' | 'live' | 'outdated' = 'none';
  let downAt = 0;
  let hasMoved = false;
  let hadPinch = false;
  let isSwiping = false;
  let panStart: Point = UNZOOMED;
  let pinch: { distance: number; middle: Point; zoom: Zoom } | null = null;

  let lastTapAt = 0;
  let closeTimer: ReturnType<typeof setTimeout> | undefined;

  const restingX = () => (index === 0 ? 0 : -index * size.width);

  function forgetTap() {
    clearTimeout(closeTimer);
    lastTapAt = 0;
  }

  function within({ scale, x, y }: Zoom): Zoom {
    const reach = (scale - 1) / 2;
    return { scale, x: clamp(x, size.width * reach), y: clamp(y, size.height * reach) };
  }

  function put(next: Zoom) {
    zoom = next;
    view.movePicture(next);
  }

  function animate(next: Zoom) {
    zoom = next;
    view.animatePicture(next);
  }

  function turnTo(page: number) {
    forgetTap();
    index = page;
    view.slideStrip(restingX());
    put(UNZOOMED);
    view.showPage(page);
  }

  const distance = ([a, b]: readonly Point[]) => (a && b ? Math.hypot(a.x - b.x, a.y - b.y) : 0);
  const middle = ([a, b]: readonly Point[]): Point =>
    a && b ? { x: (a.x + b.x - size.width) / 2, y: (a.y + b.y - size.height) / 2 } : UNZOOMED;

  function beginPinch(touches: readonly Point[]) {
    hasMoved = true;
    hadPinch = true;
    isSwiping = false;
    forgetTap();
    view.moveStrip(restingX());
    put(zoom); // stops an animation under way
    const apart = distance(touches);
    // Two fingers on one spot: the next move tries again.
    pinch = apart > 0 ? { distance: apart, middle: middle(touches), zoom } : null;
  }

  function settle() {
    forgetTap();
    if (gesture === 'live') gesture = 'outdated';
    hasMoved = false;
    isSwiping = false;
    pinch = null;
    view.moveStrip(restingX());
    put(UNZOOMED);
  }

  return {
    getIndex: () => index,
    isZoomed: () => zoom.scale > 1,

    /** Other pictures, or another one to begin with. */
    reset(pages: { count: number; startIndex: number }) {
      count = pages.count;
      index = pages.startIndex;
      settle();
    },

    resize(width: number, height: number) {
      if (width === size.width && height === size.height) return;
      Object.assign(size, { width, height });
      settle();
    },

    stop: forgetTap,

    /** For those who can't swipe. */
    turnTo,

    touchDown(touches: readonly Point[]) {
      gesture = 'live';
      clearTimeout(closeTimer); // it may become a double tap, so the time of the first one stays
      downAt = Date.now();
      hasMoved = false;
      hadPinch = false;
      isSwiping = false;
      pinch = null;
      panStart = zoom;
      if (touches.length >= 2) beginPinch(touches);
    },

    fingerAdded(touches: readonly Point[]) {
      if (gesture === 'live' && touches.length >= 2) beginPinch(touches);
    },

    fingerLifted(touches: readonly Point[], dx: number, dy: number) {
      if (gesture !== 'live' || touches.length >= 2 || !pinch) return;
      pinch = null;
      panStart = { x: zoom.x - dx, y: zoom.y - dy }; // the other finger pans on without a jump
    },

    move(touches: readonly Point[], dx: number, dy: number) {
      if (gesture !== 'live') return;
      if (touches.length >= 2 || Math.abs(dx) + Math.abs(dy) > TAP_TOLERANCE) {
        hasMoved = true;
        forgetTap();
      }
      if (touches.length >= 2) {
        if (!pinch) {
          beginPinch(touches);
          return;
        }
        const wanted = (pinch.zoom.scale * distance(touches)) / pinch.distance;
        const scale = Math.max(1, Math.min(MAX_SCALE, wanted));
        const growth = scale / pinch.zoom.scale;
        const now = middle(touches);
        // The point of the picture between the fingers stays between them.
        const x = now.x - (pinch.middle.x - pinch.zoom.x) * growth;
        const y = now.y - (pinch.middle.y - pinch.zoom.y) * growth;
        put(within({ scale, x, y }));
      } else if (zoom.scale > 1) {
        put(within({ scale: zoom.scale, x: panStart.x + dx, y: panStart.y + dy }));
      } else if (count > 1 && !hadPinch) {
        if (Math.abs(dx) > SWIPE_START) isSwiping = true;
        if (isSwiping) view.moveStrip(clampStripX(restingX() + dx, count, size.width));
      }
    },

    release(dx: number) {
      const isLive = gesture === 'live';
      gesture = 'none';
      if (!isLive) return;
      pinch = null;
      const now = Date.now();

      if (isSwiping) {
        isSwiping = false;
        turnTo(nextIndexForSwipe(dx, index, count, size.width));
      } else if (hasMoved || now - downAt >= LONGEST_TAP_MS) {
        if (zoom.scale <= 1) animate(UNZOOMED);
      } else if (now - lastTapAt < DOUBLE_TAP_MS) {
        forgetTap();
        animate(zoom.scale > 1 ? UNZOOMED : { ...UNZOOMED, scale: DOUBLE_TAP_SCALE });
      } else {
        lastTapAt = now;
        if (zoom.scale > 1) return;
        closeTimer = setTimeout(() => {
          lastTapAt = 0;
          view.close();
        }, DOUBLE_TAP_MS);
      }
    },

    /** The system took the touches away. */
    cancel() {
      gesture = 'none';
      forgetTap();
      hasMoved = false;
      isSwiping = false;
      pinch = null;
      view.moveStrip(restingX());
    },
  };
}
