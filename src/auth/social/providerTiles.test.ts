/*
 * Checks which providers become tiles, including Google without native support, an unknown name, a
 * malformed list and no answer.
 */
import { providerTiles } from './providerTiles';

test.each([
  [{ providers: ['google', 'facebook'] }, ['facebook']],
  [{ providers: ['apple', 'google'], nativeProviders: ['google'] }, ['apple', 'google']],
  [{ providers: ['other', 'apple'] }, ['apple']],
  [{ providers: 'apple' }, []],
  [null, []],
])('capabilities %j offer %j', (data, tiles) => {
  expect(providerTiles(data as never)).toEqual(tiles);
});
