/*
 * Checks the order in which createLatestFirst begins its work, by ending each piece by hand.
 */
import { createLatestFirst } from './createLatestFirst';

test('two run at a time, and the latest of the others goes first', async () => {
  const inTurn = createLatestFirst(2);
  const begun: string[] = [];
  const endings = new Map<string, () => void>();
  const works = ['a', 'b', 'c', 'd'].map((name) =>
    inTurn(() => {
      begun.push(name);
      return new Promise((end) => endings.set(name, end));
    }),
  );
  expect(begun).toEqual(['a', 'b']);
  for (const name of ['a', 'd', 'b', 'c']) {
    endings.get(name)!();
    // Gives the next piece time to begin and store its ending, which the loop calls next.
    await new Promise(setImmediate);
  }
  await Promise.all(works);
  expect(begun).toEqual(['a', 'b', 'd', 'c']);
});
