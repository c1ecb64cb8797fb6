/*
 * Ordinary writing has to come back whole, and piles of 500 cut down to thirty marks, in a lone
 * string and within an array alike.
 */
import { withoutPiles } from './withoutPiles';

const long = 'Straße नमस्ते สวัสดี שָׁלוֹם 👩🏽‍👩🏻‍👧🏿‍👦 🏴󠁧󠁢󠁳󠁣󠁴󠁿 '.repeat(20);

test.each([
  ['writing of any language', long, long],
  ['skin tones', `${long}👍${'🏻'.repeat(500)}!`, `${long}👍${'🏻'.repeat(30)}!`],
  ['accents between joiners', `e${'\u0301\u200d'.repeat(500)}f`, `e${'\u0301\u200d'.repeat(15)}f`],
])('of %s no letter carries more than thirty', (_what, text, shown) => {
  expect(withoutPiles(text)).toBe(shown);
  expect(withoutPiles(['Bob: ', text])).toEqual(['Bob: ', shown]);
});
