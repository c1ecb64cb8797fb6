import { createContext, useContext, useState } from 'react';

/** What somebody filled in in one window since it was opened. */
export function createFilledIn() {
  const values = new Map<string, unknown>();
  return {
    read: <Value>(name: string, first: Value) =>
      values.has(name) ? (values.get(name) as Value) : first,
    keep: (name: string, value: unknown) => void values.set(name, value),
  };
}

export const FilledInContext = createContext<ReturnType<typeof createFilledIn> | null>(null);

/**
 * `useState` for the forms of sheets and dialogs. These are taken down while another page covers theirs; what
 * is kept here under its name is there again afterwards, and forgotten when the window is closed.
 */
export function useFilledIn<Value>(name: string, first: Value) {
  const filledIn = useContext(FilledInContext);
  if (!filledIn) throw new Error('There is no window around this.');
  const [value, setValue] = useState(() => filledIn.read(name, first));
  const fillIn = (next: Value) => {
    filledIn.keep(name, next);
    setValue(next);
  };
  return [value, fillIn] as const;
}
