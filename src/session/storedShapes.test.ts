/*
 * Checks that the readers drop damaged fields, and give null once a field they can't do without is
 * gone.
 */
import { readContext, readLogin, readUser } from './storedShapes';

const ada = { id: 'a', publicId: 'ada', walletAddress: '0xA', hasPassword: true };
const email = 'ada@tavrin.example';

// A missing `publicId` is replaced by the id, "a", but a missing wallet address is not. An array
// has no `id` field, so it gives null.
test.each([
  [
    { ...ada, email },
    { ...ada, email },
  ],
  [{ ...ada, email: 7, nickname: {}, avatarUrl: null }, ada],
  [
    { ...ada, publicId: undefined },
    { ...ada, publicId: 'a' },
  ],
  [{ ...ada, walletAddress: [] }, null],
  [[ada], null],
  [null, null],
])('of an account that was stored as %j, %j can be used', (stored, user) => {
  expect(readUser(stored)).toEqual(user);
});

test('a damaged wallet or login is as good as none', () => {
  const wallet = { contextId: 'personal', type: 'PERSONAL', walletAddress: '0xA' };
  expect(readContext({ ...wallet, label: 7 })).toEqual({ ...wallet, label: '' });
  expect(readContext({ ...wallet, contextId: 7 })).toBeNull();
  expect(readLogin({ email, password: 7 })).toBeNull();
  expect(readLogin({ email, password: '' })).toEqual({ email, password: '' });
});
