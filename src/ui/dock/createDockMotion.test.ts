/*
 * Tests the dock's motion, scroll reading and geometry without rendering anything. Recorded
 * callbacks stand in for the animation, and fake timers make the 800 ms rest exact.
 */
import { createDockMotion, createScrollReader } from './createDockMotion';
import { dockClearance, dockFrame } from './dockConfig';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

function setUp() {
  const moves: string[] = [];
  const motion = createDockMotion({
    moveTo: (target) => void moves.push(target),
    jumpToExpanded: () => void moves.push('jump'),
  });
  return { motion, moves };
}

test('shrinks while scrolling on and returns after a rest', () => {
  const { motion, moves } = setUp();
  // Motion starts out static, so without this call scrolling would record no move.
  motion.setStatic(false);
  motion.scroll('forward');
  jest.advanceTimersByTime(799);
  // An idle step restarts the countdown: 1598 ms after the first scroll the dock is still compact.
  motion.scroll('idle');
  jest.advanceTimersByTime(799);
  expect(moves).toEqual(['compact']);
  jest.advanceTimersByTime(1);
  expect(moves).toEqual(['compact', 'expanded']);
});

test('stands still for people who asked for less motion', () => {
  const { motion, moves } = setUp();
  motion.scroll('forward');
  expect(moves).toEqual([]);
  motion.setStatic(false);
  motion.scroll('forward');
  motion.setStatic(true);
  expect(moves).toEqual(['compact', 'jump']);
});

test('small steps add up, the top always counts as going back', () => {
  const reader = createScrollReader();
  // The reference stays 0 after 3 and becomes 5 at the second step. Then 7 and 2 are less than 4
  // away, 1 is exactly 4 back, and -30 is clamped to 0.
  expect([3, 5, 7, 2, 1, -30].map(reader.read)).toEqual([
    'idle',
    'forward',
    'idle',
    'idle',
    'backward',
    'backward',
  ]);
});

// At 840 the free 808 is capped at 600, leaving 120 on either side; at 30 the width stops at 0
// instead of going negative.
test.each([
  [400, { left: 0, right: 0 }, { width: 368, left: 16 }],
  [840, { left: 0, right: 0 }, { width: 600, left: 120 }],
  [400, { left: 40, right: 0 }, { width: 328, left: 56 }],
  [30, { left: 0, right: 0 }, { width: 0, left: 15 }],
])('in a screen %s wide with insets %j it stands at %j', (width, insets, frame) => {
  expect(dockFrame(width, insets)).toEqual(frame);
});

test('keeps clear of the system bar', () => {
  expect([0, 34].map(dockClearance)).toEqual([88, 98]);
});
