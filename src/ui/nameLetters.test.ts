/*
 * Checks the letter a name is filed under and the initials it is shown with, before and after the
 * pinyin data loads.
 */
import { pinyin } from '@/platform/pinyin';

import { getFirstLetter, initialsFor } from './nameLetters';

test('a Chinese name is filed as soon as its spelling is known', async () => {
  // Without the spelling, the letter falls back to # and the initial to the first character.
  expect([getFirstLetter('北京烤鸭'), initialsFor('北京烤鸭')]).toEqual(['#', '北']);
  await pinyin.load();
  expect([getFirstLetter('北京烤鸭'), initialsFor('北京烤鸭')]).toEqual(['B', 'B']);
});

test.each([
  ['  zoe', 'Z', 'Z'],
  ['blue   bottle café', 'B', 'BB'],
  ['张伟', 'Z', 'Z'],
  ['陳大文', 'C', 'C'],
  ['7 Eleven', '#', '7E'],
  ['Église', '#', 'É'],
  ['😀 Smile', '#', '😀S'],
  ['  ', '#', 'M'],
  [null, '#', 'M'],
])('%j is filed under %s and shown as %s', async (name, letter, initials) => {
  await pinyin.load();
  expect([getFirstLetter(name), initialsFor(name)]).toEqual([letter, initials]);
});
