import type { LongListHandle } from './types';

/** The index of the first row that no bar above the list covers. */
export function firstUncoveredRow(
  list: LongListHandle | null,
  { coveredTop, rowCount }: { coveredTop: number; rowCount: number },
): number | undefined {
  const state = list?.getState();
  if (!state) return undefined;
  const top = state.scroll + coveredTop;
  let index = Math.max(state.start, 0);
  while (index < rowCount - 1 && state.positionAtIndex(index) + state.sizeAtIndex(index) <= top) {
    index += 1;
  }
  return index;
}
