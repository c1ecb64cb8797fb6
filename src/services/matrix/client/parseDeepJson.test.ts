/*
 * Checks how JSON that is nested too deep is read a second time. `JSON.parse` is replaced by one
 * that throws a `RangeError` from 512 levels on, the only error that leads `parseDeepJson` to cut
 * and retry.
 */
import { parseDeepJson } from './parseDeepJson';

const parse = JSON.parse;

/** How many lists and records lie in each other at most. */
const levelsOf = (value: unknown): number =>
  typeof value === 'object' && value !== null
    ? 1 + Math.max(0, ...Object.values(value).map(levelsOf))
    : 0;

// The phone's engine gives up beyond 512 levels.
beforeEach(() => {
  jest.spyOn(JSON, 'parse').mockImplementation((json: string) => {
    const value: unknown = parse(json);
    if (levelsOf(value) >= 512) throw new RangeError('Maximum nesting level exceeded');
    return value;
  });
});
afterEach(() => jest.restoreAllMocks());

const nested = (levels: number, inner = '') => '['.repeat(levels) + inner + ']'.repeat(levels);

test('what lies too deep is left out, and all around it stays', () => {
  const around = { quote: 'a "]}[{" \\', 'key"[': ['\\"', { b: '[[' }], last: 1.5 };
  const json = JSON.stringify([around, 'DEEP', around]).replace('"DEEP"', nested(520, '"]",{}'));
  const [first, deep, last] = parseDeepJson(json) as unknown[];
  expect([first, last]).toEqual([around, around]);
  // The outer list is level 1, so 99 of the 520 lists fit up to level 100. The one at level 101
  // becomes null, along with the quoted bracket inside it.
  expect(levelsOf(deep)).toBe(99);
  expect(JSON.stringify(deep)).toBe(nested(99, 'null'));
});

test('what the phone can read stays whole, and what is no JSON is refused', () => {
  expect(levelsOf(parseDeepJson(nested(511)))).toBe(511);
  // A `SyntaxError` is thrown on without a second try.
  expect(() => parseDeepJson(`${nested(3)}]`)).toThrow(SyntaxError);
});
