import { type DependencyList, useState } from 'react';

/** Makes a thing when the screen opens, and another in place of it when a dependency changes. */
export function useRemade<T>(make: (former?: T) => T, dependencies: DependencyList): T {
  const [made, setMade] = useState(() => ({ thing: make(), dependencies }));
  if (dependencies.every((value, index) => Object.is(value, made.dependencies[index]))) {
    return made.thing;
  }
  const next = { thing: make(made.thing), dependencies };
  setMade(next);
  return next.thing;
}
