/*
 * Pins down two lookups in a list of letters: the nearest one that has entries, and the one that a
 * finger's offset means.
 */
import { letterAtOffset, nearestAvailableLetter } from './findLetter';

const letters = ['A', 'B', 'C', 'D', 'E'];

// B is one step from both A and C, and the later letter wins. No entries, or a letter outside the
// list, gives undefined.
test.each([
  ['B', 'AC', 'C'],
  ['D', 'AC', 'C'],
  ['E', 'AB', 'B'],
  ['A', 'A', 'A'],
  ['B', '', undefined],
  ['#', 'AC', undefined],
  [undefined, 'AC', undefined],
])('from %s with entries under "%s" it goes to %s', (letter, available, nearest) => {
  expect(nearestAvailableLetter(letters, letter, new Set(available))).toBe(nearest);
});

/**
 * The centres lie at 105, 125, 145 and so on, so 115 is equally far from A and B.
 */
const frames = letters.map((_, index) => ({ y: 100 + index * 20, height: 10 }));

test.each([
  [-50, 'A'],
  [115, 'A'], // halfway between two letters the earlier one is meant
  [116, 'B'],
  [125, 'B'],
  [999, 'E'],
])('a finger at %d is on %s', (offset, letter) => {
  expect(letterAtOffset(letters, offset, 200, frames)).toBe(letter);
});

test('letters that are not all measured share the rail equally', () => {
  const withGap = frames.with(1, undefined!);
  for (const incomplete of [undefined, frames.slice(1), withGap]) {
    // A rail of 200 gives each of five letters 40: 39 is A, 40 is B, and offsets beyond the ends
    // go to the first or last letter.
    const offsets = [-1, 39, 40, 200, 999];
    expect(offsets.map((offset) => letterAtOffset(letters, offset, 200, incomplete))).toEqual([
      ...['A', 'A', 'B', 'E', 'E'],
    ]);
  }
  expect(letterAtOffset(letters, 10, 0)).toBeUndefined();
  expect(letterAtOffset([], 10, 200)).toBeUndefined();
});
