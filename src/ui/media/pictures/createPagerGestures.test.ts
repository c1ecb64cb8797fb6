/*
 * Drives the gestures with made-up touches and a fake clock, and checks what they ask of the view.
 * `setUp` records those requests in `seen`, and its helpers play whole taps and drags or build
 * finger pairs for step-by-step pinches. The page rules are tested directly first, then taps,
 * pinches, and finally resets and screen turns that interrupt a gesture.
 */
import { createPagerGestures, type Point, type Zoom } from './createPagerGestures';
import { clampStripX, nextIndexForSwipe } from './pagerRules';

const WIDTH = 400;

function setUp({ count = 3, startIndex = 0 } = {}) {
  // Moves and slides of the strip write the same field, as do both picture calls, so the tests see
  // where things end up and not whether they were animated.
  const seen = { stripX: 0, zoom: { scale: 1, x: 0, y: 0 } as Zoom, index: startIndex, closed: 0 };
  const gestures = createPagerGestures({
    moveStrip: (x) => (seen.stripX = x),
    slideStrip: (x) => (seen.stripX = x),
    movePicture: (zoom) => (seen.zoom = zoom),
    animatePicture: (zoom) => (seen.zoom = zoom),
    showPage: (index) => (seen.index = index),
    close: () => (seen.closed += 1),
  });
  // Both calls settle the strip, so it rests at `-startIndex * 400` before the first touch.
  gestures.resize(WIDTH, 800);
  gestures.reset({ count, startIndex });

  const finger = { x: 200, y: 400 };
  // The clock runs between touch and release: 50 ms make a tap, while 250 already make a long
  // press.
  const tap = (heldMs = 50) => {
    gestures.touchDown([finger]);
    jest.advanceTimersByTime(heldMs);
    gestures.release(0);
  };
  // Takes no time on the fake clock, so only the distance tells it from a tap.
  const drag = (dx: number, dy = 0) => {
    gestures.touchDown([finger]);
    gestures.move([finger], dx, dy);
    gestures.release(dx);
  };
  /** Two fingers around the middle of the screen, `apart` points from each other. */
  const pair = (apart: number, middle: Point = { x: 200, y: 400 }): Point[] => [
    { x: middle.x - apart / 2, y: middle.y },
    { x: middle.x + apart / 2, y: middle.y },
  ];
  return { gestures, seen, tap, drag, pair, finger };
}

// The clock must start far above 0. `lastTapAt` is 0 when there was no tap, so at time 50 a first
// tap would pass for the second of a pair.
beforeEach(() => jest.useFakeTimers({ now: 1_000_000 }));
afterEach(() => jest.useRealTimers());

// On a page of 400 points, 100 turn it and 99 don't. Even -4000 turns just one page, and the first
// and last page hold.
test.each([
  { dx: -100, index: 0, next: 1 },
  { dx: -99, index: 0, next: 0 },
  { dx: 100, index: 1, next: 0 },
  { dx: -4000, index: 0, next: 1 },
  { dx: 100, index: 0, next: 0 },
  { dx: -100, index: 2, next: 2 },
])('a swipe of $dx from page $index ends on $next', ({ dx, index, next }) => {
  expect(nextIndexForSwipe(dx, index, 3, WIDTH)).toBe(next);
});

// Three pages of 400 points let the strip run from 0 to -800.
test('the strip stops at its ends', () => {
  expect([30, -30, -830].map((x) => clampStripX(x, 3, WIDTH))).toEqual([0, -30, -800]);
});

describe('taps', () => {
  test('one closes after 280 ms', () => {
    const { seen, tap } = setUp();
    tap();
    jest.advanceTimersByTime(279);
    expect(seen.closed).toBe(0);
    jest.advanceTimersByTime(1);
    expect(seen.closed).toBe(1);
  });

  // The taps end 50 ms apart, well within 280. The second one clears the stored time, so the third
  // begins a new pair; running all timers then shows that no close was left waiting.
  test('two zoom in, and two more out, without closing', () => {
    const { seen, tap } = setUp();
    tap();
    tap();
    expect(seen.zoom.scale).toBe(2.5);
    tap();
    tap();
    expect(seen.zoom).toEqual({ scale: 1, x: 0, y: 0 });
    jest.runAllTimers();
    expect(seen.closed).toBe(0);
  });

  // 7 points exceed the tolerance of 6. Where a tap comes first, its close timer is already
  // running and the next act has to stop it.
  test.each<[string, (viewer: ReturnType<typeof setUp>) => void]>([
    ['a long press', ({ tap }) => tap(250)],
    ['a tap that slips into a drag', ({ drag }) => drag(0, 7)],
    ['a drag right after a tap', ({ tap, drag }) => [tap(), drag(0, 7)]],
    ['another page right after a tap', ({ tap, gestures }) => [tap(), gestures.turnTo(1)]],
    [
      'other pictures right after a tap',
      ({ tap, gestures }) => {
        tap();
        gestures.reset({ count: 2, startIndex: 0 });
      },
    ],
    [
      'a turn of the phone right after a tap',
      ({ tap, gestures }) => {
        tap();
        gestures.resize(800, WIDTH);
      },
    ],
  ])('%s neither closes nor zooms', (_, act) => {
    const viewer = setUp();
    act(viewer);
    jest.runAllTimers();
    expect(viewer.seen).toMatchObject({ closed: 0, zoom: { scale: 1 } });
  });
});

describe('two fingers', () => {
  test('pinch between 1 and 4 times, around the point between them', () => {
    const { gestures, seen, pair } = setUp();
    const corner = { x: 300, y: 500 };
    gestures.touchDown(pair(100, corner));
    gestures.move(pair(200, corner), 0, 0);
    // 100 right of the middle is 200 at double size, so the picture moves 100 back.
    expect(seen.zoom).toEqual({ scale: 2, x: -100, y: -100 });
    // Measured from the start of the pinch, not from the last move: 900 against 100 points asks
    // for 9 times and gets 4, and 10 asks for 0.1 and gets 1.
    gestures.move(pair(900, corner), 0, 0);
    expect(seen.zoom.scale).toBe(4);
    gestures.move(pair(10, corner), 0, 0);
    expect(seen.zoom).toEqual({ scale: 1, x: 0, y: 0 });
  });

  // The lift at 30 sets the pan's start to 0 - 30, so a move to 35 gives 5. At double size the
  // picture may shift by 400 * (2 - 1) / 2 = 200, which stops the 969 that the last move asks for.
  test('one of them lifts, and the other pans on without a jump, up to the edge', () => {
    const { gestures, seen, pair, finger } = setUp();
    gestures.touchDown(pair(100));
    gestures.move(pair(200), 30, 0);
    gestures.fingerLifted([finger], 30, 0);
    gestures.move([finger], 35, 0);
    expect(seen.zoom).toEqual({ scale: 2, x: 5, y: 0 });
    gestures.move([finger], 999, 0);
    expect(seen.zoom.x).toBe(WIDTH / 2);
    gestures.release(999);
    expect(seen.index).toBe(0);
  });

  // The scale is 1 again, so only the memory of the pinch keeps the remaining finger from swiping.
  test('turn no page after they pinched back to normal size', () => {
    const { gestures, seen, pair, finger } = setUp();
    gestures.touchDown(pair(100));
    gestures.move(pair(90), 0, 0);
    gestures.fingerLifted([finger], 0, 0);
    gestures.move([finger], -200, 0);
    gestures.release(-200);
    expect(seen).toMatchObject({ index: 0, stripX: 0 });
  });
});

// The reset puts the strip on page 1, at -400, and the old finger can't move it; the next
// touch-down counts again and swipes on to page 2.
test('a gesture from before a reset counts for nothing until the next touch', () => {
  const { gestures, seen, finger, drag } = setUp();
  gestures.touchDown([finger]);
  gestures.move([finger], -50, 0);
  gestures.reset({ count: 3, startIndex: 1 });
  gestures.move([finger], -300, 0);
  gestures.release(-300);
  expect(seen.stripX).toBe(-WIDTH);
  drag(-300);
  expect(seen.index).toBe(2);
});

// Page 1 lies at -400 before the turn and at -800 after it, as its place follows from the new
// width.
test('turning the phone keeps the page', () => {
  const { gestures, seen, drag } = setUp();
  drag(-200);
  gestures.resize(800, WIDTH);
  expect(seen).toMatchObject({ index: 1, stripX: -800 });
});
