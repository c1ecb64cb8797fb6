/** A row of a list with letters between its items. */
export type LetterRow<Item> = { letter: string; item?: undefined } | { letter: string; item: Item };

/** Puts items under their letters, "#" last. Under one letter they keep their order. */
export function groupByLetter<Item>(
  items: readonly Item[],
  letterOf: (item: Item) => string,
): LetterRow<Item>[] {
  const groups = new Map<string, LetterRow<Item>[]>();
  for (const item of items) {
    const letter = letterOf(item);
    const rows = groups.get(letter);
    if (rows) rows.push({ letter, item });
    else groups.set(letter, [{ letter }, { letter, item }]);
  }
  const rank = (letter: string) => (letter === '#' ? 1 : 0);
  return [...groups]
    .sort(([a], [b]) => rank(a) - rank(b) || (a < b ? -1 : 1))
    .flatMap(([, rows]) => rows);
}
