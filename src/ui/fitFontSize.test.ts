/*
 * Thirteen Chinese letters in a width of 224 give 17.2, rounded down to 17; an empty title divides
 * by zero and keeps 22.
 */
import { fitFontSize } from './fitFontSize';

test.each([
  ['Scanner', 22],
  ['Activité du portefeuille', 19],
  ['Personnalisez votre carte cadeau pour un ami', 13],
  ['自訂這張送給朋友的禮物卡片', 17],
  ['', 22],
])('"%s" is set in %d points', (title, size) => {
  expect(fitFontSize(title, 224, 22)).toBe(size);
});
