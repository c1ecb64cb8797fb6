/*
 * Checks the crop arithmetic with fixed numbers, then the gesture that feeds it. Most cases share
 * one frame, 343 points wide, and the wide picture, which covers it at 0.08575 points per pixel.
 * The gesture tests drive `move` with finger places and total travel, and read the state it leaves
 * in the store.
 */
import { clampCrop, cropFrame, cropRectFor } from './coverCrop';
import { createCropGesture } from './createCropGesture';

const noInsets = { top: 0, bottom: 0, left: 0, right: 0 };
const frame = cropFrame({ width: 375, height: 812 }, noInsets);
const wide = { width: 4000, height: 3000 };
const tall = { width: 1000, height: 3000 };

test('the frame is as wide as the window allows, or as its height does', () => {
  // The width decides here: 375 - 32 = 343, while the height would allow (812 - 160) * 3 = 1956.
  // In the low window below, the height does: (240 - 160) * 3 = 240.
  expect(frame).toEqual({ width: 343, height: 343 / 3 });
  expect(cropFrame({ width: 812, height: 240 }, noInsets)).toEqual({ width: 240, height: 80 });
});

// The second row asks for offsets beyond the limits, so the cut ends at the picture's edge. In the
// third, zoom 7 is held to 5, which leaves 4000 / 5 = 800 pixels of width. A picture without a
// size gives no rectangle.
test.each([
  [wide, { zoom: 1, tx: 0, ty: 0 }, { originX: 0, originY: 833, width: 4000, height: 1333 }],
  [wide, { zoom: 2, tx: 500, ty: -500 }, { originX: 0, originY: 2333, width: 2000, height: 667 }],
  [wide, { zoom: 7, tx: 0, ty: 0 }, { originX: 1600, originY: 1367, width: 800, height: 267 }],
  [tall, { zoom: 1, tx: 0, ty: 0 }, { originX: 0, originY: 1333, width: 1000, height: 333 }],
  [{ width: 0, height: 10 }, { zoom: 1, tx: 0, ty: 0 }, undefined],
])('%o at %o cuts out %o', (image, state, rect) => {
  expect(cropRectFor(state, image.width, image.height, frame.width, frame.height)).toEqual(rect);
});

test('the picture always covers the frame', () => {
  const { zoom, tx, ty } = clampCrop(
    { zoom: 2, tx: 500, ty: -500 },
    4000,
    3000,
    frame.width,
    frame.height,
  );
  expect([zoom, tx, ty]).toEqual([2, 171.5, expect.closeTo(-200.083, 2)]);
});

const fingers = (...places: number[]) => places.map((pageX) => ({ pageX, pageY: 0 }));

function setUp() {
  const gesture = createCropGesture(wide, frame);
  gesture.start();
  const move = (places: number[], dx = 0, dy = 0) => {
    gesture.move(fingers(...places), dx, dy);
    return gesture.getSnapshot();
  };
  return { gesture, move };
}

test('a finger that went too far has to come back before the picture moves again', () => {
  const { move } = setUp();
  // At zoom 1 the picture is 257.25 points high, so it can move by (257.25 - 114.33) / 2 = 71.46
  // at most. A travel of 80 is still beyond that; 50 isn't.
  expect(move([0], 0, 300).ty).toBeCloseTo(71.46, 1);
  expect(move([0], 0, 80).ty).toBeCloseTo(71.46, 1);
  expect(move([0], 0, 50).ty).toBe(50);
});

test('one finger goes on where two left the picture', () => {
  const { move } = setUp();
  // The first move with two fingers only notes their distance, 100. The next has them 200 apart,
  // hence zoom 2, and its `dx` and `dy` don't count.
  move([100, 200]);
  expect(move([50, 250], 30, 20)).toEqual({ zoom: 2, tx: 0, ty: 0 });
  expect(move([50], 30, 20)).toEqual({ zoom: 2, tx: 0, ty: 0 });
  expect(move([60], 40, 20)).toEqual({ zoom: 2, tx: 10, ty: 0 });
});

test('another frame shows the same part of the picture', () => {
  const { gesture, move } = setUp();
  // Offsets are in points, so `fit` scales them with the frame: 40 becomes 40 * 80 / 114.33, about
  // 28, and both cuts start at the same pixel.
  const before = cropRectFor(move([0], 0, 40), 4000, 3000, frame.width, frame.height);
  const turned = { width: 240, height: 80 };
  gesture.fit(turned);
  expect(cropRectFor(gesture.getSnapshot(), 4000, 3000, 240, 80)).toEqual(before);
});
