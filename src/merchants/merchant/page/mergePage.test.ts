/*
 * Checks the list that results from adding a page or reading one again, with the order of the
 * items and the version of each.
 */
import { mergePage } from './mergePage';

type Item = { id: string; text: string };
const items = (text: string): Item[] => text.split(' ').map((id) => ({ id: id[0]!, text: id }));
const idOf = ({ id }: Item) => id;

// Each item is its id and its version: "a2" is newer than "a1".
test.each([
  ['a first page', { isFirstPage: true, isReread: false }, 'b2 c2 b3', 'b3 c2'],
  ['a further page', { isFirstPage: false, isReread: false }, 'b2 d2', 'a1 b2 c1 d2'],
  [
    'a further page of items that stay',
    { isFirstPage: false, isReread: false, keepsShown: true },
    'b2 d2',
    'a1 b1 c1 d2',
  ],
  ['the first page as it is now', { isFirstPage: true, isReread: true }, 'd2 a2', 'd2 a2 b1 c1'],
  ['a further page as it is now', { isFirstPage: false, isReread: true }, 'd2 b2', 'a1 b2 c1'],
])('puts %s into the list', (_case, rules, page, expected) => {
  // For the first case, `b2 c2 b3` gives `b3 c2`: a repeated id keeps its first place and takes
  // its last version. In the last one `d2` is left out, since a later page adds nothing when read
  // again.
  const merged = mergePage(items('a1 b1 c1'), items(page), { idOf, ...rules });
  expect(merged.map(({ text }) => text).join(' ')).toBe(expected);
});
