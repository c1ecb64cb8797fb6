import { useRoute } from 'expo-router';

import type { Route, RouteParameters } from './routes';

/** The parameters of the open page as single texts: an address from outside can name one twice. */
export function useTextParameters<R extends Route>() {
  // `useLocalSearchParams` decodes what is decoded already: the "%2F" in a picture's address is lost.
  const { params = {} } = useRoute();
  const first = Object.entries(params).map(([name, value]) => [name, [value].flat()[0]]);
  return Object.fromEntries(first) as { [Name in keyof RouteParameters<R>]?: string };
}
