/** A repeated item keeps its place and takes the newer content; new ones follow at the end. */
export const mergeById =
  <Item>(idOf: (item: Item) => string) =>
  (shown: readonly Item[], page: readonly Item[]): readonly Item[] => [
    ...new Map([...shown, ...page].map((item) => [idOf(item), item])).values(),
  ];
