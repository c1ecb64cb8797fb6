/** The records of one kind, in the order in which they were made. */
export class Table<T extends { id: string }> {
  readonly #records = new Map<string, T>();

  get(id: string): T | undefined {
    return this.#records.get(id);
  }

  /** Adds a record, or puts it in the place of the one with the same id. */
  put(record: T): T {
    this.#records.set(record.id, record);
    return record;
  }

  remove(id: string): boolean {
    return this.#records.delete(id);
  }

  all(): T[] {
    return [...this.#records.values()];
  }

  find(test: (record: T) => boolean): T | undefined {
    for (const record of this.#records.values()) if (test(record)) return record;
    return undefined;
  }

  filter(test: (record: T) => boolean): T[] {
    return this.all().filter(test);
  }
}
