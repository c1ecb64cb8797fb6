/*
 * Checks that groupByLetter sorts the letters, leaves "ben" before "Bea" as they came and puts
 * "Émile" under "#".
 */
import { getFirstLetter } from '../nameLetters';
import { groupByLetter } from './groupByLetter';

test('names stand under their letters in the order they came, all others at the end', () => {
  const rows = groupByLetter(['Émile', 'ben', '42', 'Adam', 'Bea'], (name) => getFirstLetter(name));
  expect(rows.map(({ letter, item }) => item ?? letter)).toEqual([
    ...['A', 'Adam', 'B', 'ben', 'Bea', '#', 'Émile', '42'],
  ]);
});
