import { type DependencyList, useState } from 'react';

/** Makes a thing when the screen opens, and a new one in its place when a dependency changes. */
export function useRemade<T>(make: () => T, dependencies: DependencyList): T {
  const [made, setMade] = useState(() => ({ thing: make(), dependencies }));
  if (dependencies.every((value, index) => Object.is(value, made.dependencies[index]))) {
    return made.thing;
  }
  const next = { thing: make(), dependencies };
  setMade(next);
  return next.thing;
}
