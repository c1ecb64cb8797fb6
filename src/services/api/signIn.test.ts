/*
 * Checks what the sign-in and e-mail requests put in their bodies, with the client mocked so that
 * nothing leaves the machine.
 */
import { scanWebLoginSession } from './approvals';
import { apiRequest } from './client';
import { requestChangeEmailNewCode, requestChangeEmailOldCode } from './credentials';
import { register, resetPasswordUnified, unifiedLogin } from './signIn';

// Jest lifts this above the imports, so the modules under test already get the mock.
jest.mock('./client', () => ({ apiRequest: jest.fn() }));
const request = jest.mocked(apiRequest);
/**
 * Compared as JSON, so an undefined field such as the login's account id disappears, and the order
 * of the fields counts.
 */
const lastBody = () => JSON.stringify(request.mock.lastCall?.[1]?.body);

test.each([
  ['login', () => unifiedLogin(' Ada@X.org ', ' p '), '{"email":"ada@x.org","password":" p "}'],
  [
    'registration',
    () => register('Ada@X.org', ' 1 ', 'p'),
    '{"email":"ada@x.org","verificationCode":" 1 ","password":"p"}',
  ],
  [
    'reset',
    () => resetPasswordUnified('ada@x.org', ' 1 ', ' p '),
    '{"email":"ada@x.org","verificationCode":"1","newPassword":" p "}',
  ],
  [
    'new address',
    () => requestChangeEmailNewCode('1', ' Ada@X.org'),
    '{"oldCode":"1","newEmail":"ada@x.org"}',
  ],
  ['old address', () => requestChangeEmailOldCode(), '{}'],
])('%s: e-mails are normalised, secrets stay as typed', async (_, call, body) => {
  await call();
  expect(lastBody()).toBe(body);
});

test('a scanned code without a session asks nobody', async () => {
  // Drops the calls of the tests above, which would otherwise make the last check fail.
  request.mockClear();
  await expect(scanWebLoginSession('', 'secret')).rejects.toMatchObject({
    code: 'INVALID_SESSION_ID',
  });
  expect(request).not.toHaveBeenCalled();
});
