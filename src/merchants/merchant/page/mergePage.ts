type Rules<Item> = {
  idOf: (item: Item) => string;
  isFirstPage: boolean;
  /** The page was there before and is read again, to see what has changed. */
  isReread: boolean;
  /** Items of a further page that are shown already stay as they are. */
  keepsShown?: boolean;
};

/** A list with one more page in it, or with one of its pages as it is now. */
export function mergePage<Item>(
  shown: readonly Item[],
  page: readonly Item[],
  { idOf, isFirstPage, isReread, keepsShown = false }: Rules<Item>,
): readonly Item[] {
  const read = new Map(page.map((item) => [idOf(item), item]));
  if (isFirstPage && !isReread) return [...read.values()];

  const updated = shown.map((item) => read.get(idOf(item)) ?? item);
  for (const item of shown) read.delete(idOf(item));
  const added = [...read.values()];
  if (!isReread) return [...(keepsShown ? shown : updated), ...added];
  // What is new stands on the first page; on a later one it has only moved there.
  return isFirstPage ? [...added, ...updated] : updated;
}
