const isPlain = (value: unknown): value is Record<string, unknown> =>
  Array.isArray(value) ||
  (typeof value === 'object' &&
    value !== null &&
    Object.getPrototypeOf(value) === Object.prototype);

/**
 * The newer of two answers, made of the older one's parts wherever both say the same: only what has
 * changed is drawn again.
 */
export function reuseEqual<T>(older: unknown, newer: T): T {
  if (!isPlain(older) || !isPlain(newer) || Array.isArray(older) !== Array.isArray(newer)) {
    return newer;
  }
  const parts = Object.entries(newer).map(
    ([key, value]) => [key, reuseEqual(older[key], value)] as const,
  );
  const isEqual =
    parts.length === Object.keys(older).length &&
    parts.every(([key, value]) => key in older && Object.is(older[key], value));
  if (isEqual) return older as T;
  // Without a part to reuse it stays what it is: a row that has only moved isn't drawn again.
  if (parts.every(([key, value]) => Object.is(value, (newer as typeof older)[key]))) return newer;
  return (Array.isArray(newer) ? parts.map(([, value]) => value) : Object.fromEntries(parts)) as T;
}

/** The same for lists, whose items are found by their ids wherever they stand. */
export function reuseEqualItems<Item>(
  older: readonly Item[],
  newer: readonly Item[],
  idOf: (item: Item) => string,
): readonly Item[] {
  const byId = new Map(older.map((item) => [idOf(item), item]));
  const items = newer.map((item) => reuseEqual(byId.get(idOf(item)), item));
  const isEqual = items.length === older.length && items.every((item, at) => item === older[at]);
  return isEqual ? older : items;
}
