import { useLocalSearchParams } from 'expo-router';

/** The route's parameters as single texts: an address from outside can name one twice. */
export function useTextParameters<Name extends string>(): Partial<Record<Name, string>> {
  const parameters = useLocalSearchParams();
  const first = Object.entries(parameters).map(([name, value]) => [name, [value].flat()[0]]);
  return Object.fromEntries(first);
}
