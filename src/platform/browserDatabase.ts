export const answerOf = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

export async function openBrowserDatabase(name: string, stores: readonly string[]) {
  const request = indexedDB.open(name, 1);
  request.onupgradeneeded = () => {
    for (const store of stores) request.result.createObjectStore(store);
  };
  return answerOf(request);
}

/** Keeps a value unless there is one already, and gives the one that is kept. */
export async function keepFirst<T>(
  database: IDBDatabase,
  store: string,
  { name, value }: { name: string; value: T },
): Promise<T> {
  // One transaction, so that two tabs that start together agree.
  const values = database.transaction(store, 'readwrite').objectStore(store);
  const known = await answerOf<T | undefined>(values.get(name));
  if (known) return known;
  await answerOf(values.put(value, name));
  return value;
}
