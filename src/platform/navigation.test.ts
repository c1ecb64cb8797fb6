/*
 * Checks the two functions that turn routes into address strings: one drops a closing "/index",
 * the other fills in parameters. Neither calls the router, so an empty object is enough in its
 * place and no page gets rendered.
 */
import { routerAddress } from './navigation';
import { routeAddress } from './routes';

jest.mock('expo-router', () => ({ router: {} }));

test.each([
  ['/(tabs)/index', '/(tabs)'],
  ['/index', '/'],
  ['/ppt-v2/index?step=1', '/ppt-v2?step=1'],
  ['/(tabs)/ledger', '/(tabs)/ledger'],
  ['/indexes', '/indexes'],
])('the router opens %s as %s', (address, expected) => {
  expect(routerAddress(address)).toBe(expected);
});

test('parameters stand encoded in the address, or in their place of the path', () => {
  const title = 'Ann & Ben?';
  expect(routeAddress('/chatx', { roomId: '!a:b', title, groupId: undefined })).toBe(
    '/chatx?roomId=!a%3Ab&title=Ann%20%26%20Ben%3F',
  );
  expect(routeAddress('/g/[merchantId]', { merchantId: 'a/b', environment: 'staging' })).toBe(
    '/g/a%2Fb?environment=staging',
  );
});
