import { useLocalSearchParams } from 'expo-router';

import type { Route, RouteParameters } from './routes';

/** The parameters of the open page as single texts: an address from outside can name one twice. */
export function useTextParameters<R extends Route>() {
  const parameters = useLocalSearchParams();
  const first = Object.entries(parameters).map(([name, value]) => [name, [value].flat()[0]]);
  return Object.fromEntries(first) as { [Name in keyof RouteParameters<R>]?: string };
}
