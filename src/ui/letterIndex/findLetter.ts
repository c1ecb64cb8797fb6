/** Where a letter stands on the rail, in points from its top. */
export type LetterFrame = { y: number; height: number };

/** The letter at a height of the rail. Until every letter has been measured, all count as equally high. */
export function letterAtOffset(
  letters: readonly string[],
  offset: number,
  railHeight: number,
  frames: readonly (LetterFrame | undefined)[] = [],
): string | undefined {
  const measured = letters.flatMap((_, index) => frames[index] ?? []);
  if (frames.length !== letters.length || measured.length !== letters.length) {
    if (railHeight <= 0) return undefined;
    const index = Math.floor((offset / railHeight) * letters.length);
    return letters[Math.min(Math.max(index, 0), letters.length - 1)];
  }
  const distances = measured.map(({ y, height }) => Math.max(y - offset, offset - y - height, 0));
  return letters[distances.indexOf(Math.min(...distances))];
}

/** The letter itself when it has entries, else the closest one that has; of two, the later. */
export function nearestAvailableLetter(
  letters: readonly string[],
  letter: string | undefined,
  available: ReadonlySet<string>,
): string | undefined {
  if (letter === undefined || available.has(letter)) return letter;
  const position = letters.indexOf(letter);
  if (position < 0) return undefined;
  for (let distance = 1; distance < letters.length; distance += 1) {
    const neighbours = [letters[position + distance], letters[position - distance]];
    const found = neighbours.find((other) => other !== undefined && available.has(other));
    if (found !== undefined) return found;
  }
  return undefined;
}
