// The same choices for the same seed: for tests, and for `bench`.

export type SeededRandom = ReturnType<typeof createSeededRandom>;

export function createSeededRandom(seed: number) {
  let state = seed;
  const next = () => {
    // `| 0` wraps the state to 32 bits.
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    // `>>> 0` makes the result unsigned, so it lies from 0 to just below 1 and `below(3)` gives 0,
    // 1 or 2.
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
  const below = (limit: number) => Math.floor(next() * limit);
  return {
    chance: (share: number) => next() < share,
    below,
    // An empty list gives undefined, whatever the type says.
    pick: <T>(choices: readonly T[]) => choices[below(choices.length)] as T,
  };
}
