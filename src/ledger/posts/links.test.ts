/*
 * Checks the two readings of an address: the lenient one that finds links inside a text, and the
 * strict one for link cards.
 */
import { readLinks } from './readLinks';
import { safeHttpUrl } from './safeHttpUrl';

// Marks are cut only at the end of a link, so the full stop inside the second text stays part of
// it.
test.each([
  ['(see https://a.example/b).', ['https://a.example/b']],
  ['HTTPS://A.example。下一句', ['HTTPS://A.example。下一句']],
  ['https://a.example/x， and http://b.example!', ['https://a.example/x', 'http://b.example']],
  ['http://... and ftp://a.example', []],
])('finds the links in %s', (text, links) => {
  const runs = readLinks(text);
  expect(runs.filter(({ isLink }) => isLink).map((run) => run.text)).toEqual(links);
  // No character may get lost, whether or not it belongs to a link.
  expect(runs.map((run) => run.text).join('')).toBe(text);
});

test.each([
  ['https://a.example:8080/b', 'a.example:8080'],
  ['HTTP://a.example', 'a.example'],
  ['https://a.example/b c', undefined],
  ['https://a.example\\@b.example', undefined],
  ['https:///a.example', undefined],
  ['tavrin://a.example', undefined],
])('a card opens %s only when it is a plain web address', (text, host) =>
  expect(safeHttpUrl(text)?.host).toBe(host),
);
