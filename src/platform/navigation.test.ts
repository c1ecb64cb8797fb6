import { routeAddress } from './navigation';

jest.mock('expo-router', () => ({ router: {} }));

test.each([
  ['/(tabs)/index', '/(tabs)'],
  ['/index', '/'],
  ['/ppt-v2/index?step=1', '/ppt-v2?step=1'],
  ['/(tabs)/ledger', '/(tabs)/ledger'],
  ['/indexes', '/indexes'],
])('the route %s has the address %s', (route, address) => {
  expect(routeAddress(route)).toBe(address);
});
