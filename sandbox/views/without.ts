/** The record without the fields that stay on the server. */
export function without<T extends object, const Name extends keyof T>(
  record: T,
  ...names: Name[]
): Omit<T, Name> {
  const rest: Partial<T> = { ...record };
  for (const name of names) delete rest[name];
  return rest as Omit<T, Name>;
}
