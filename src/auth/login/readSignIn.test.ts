/*
 * Checks how readSignIn sorts the server's answers, with neither a server nor storage. A good
 * answer for user 'b' is the base, and the cases change parts of it or the account that is looked
 * for.
 */
import { readSignIn } from './readSignIn';

const user = { id: 'b', walletAddress: '0xb' };
const data = { role: 'user', accessToken: 'a', refreshToken: 'r', user };
/**
 * `changes` go into the data, `envelope` lies over the whole, so { data: null } replaces the data
 * altogether.
 */
const answer = (changes: object, envelope: object = {}) =>
  ({ code: 0, message: 'ok', data: { ...data, ...changes }, ...envelope }) as never;

// 'gone' names no context and none are sent, so the personal one is made up and chosen.
test('a bare answer still gives a whole account with its own wallet', () => {
  const outcome = readSignIn(answer({ defaultContextId: 'gone' }), 'b@x.test');
  expect(outcome).toMatchObject({
    kind: 'signed-in',
    session: {
      user: { publicId: 'b' },
      contexts: [{ contextId: 'personal', type: 'PERSONAL', walletAddress: '0xb' }],
      defaultContextId: 'personal',
    },
  });
});

test.each([
  ['too many attempts', answer({}, { code: 429 }), 'throttled'],
  ['words of the server', answer({}, { code: 1, message: 'Closed' }), 'refused'],
  ['no words', answer({}, { code: 1, message: '' }), 'failed'],
  ['no data', answer({}, { data: null, message: '' }), 'failed'],
  ['another role', answer({ role: 'admin' }), 'failed'],
  ['no refresh token', answer({ refreshToken: '' }), 'failed'],
  ['no wallet', answer({ user: { id: 'b' } }), 'failed'],
])('%s', (_title, envelope, kind) => {
  expect(readSignIn(envelope, 'b@x.test').kind).toBe(kind);
});

test.each([
  [{ accountId: 'b' }, {}, 'signed-in'],
  [{ accountId: '' }, {}, 'signed-in'],
  [{ accountId: 'a', prefillEmail: 'B@x.test ' }, {}, 'other-account'],
  [{ accountId: 'a', prefillEmail: 'B@x.test ' }, { selectedAccountMissing: true }, 'signed-in'],
  [{ accountId: 'a', prefillEmail: 'c@x.test' }, { selectedAccountMissing: true }, 'other-account'],
])('looking for %j with %j ends as %s', (goal, changes, kind) => {
  expect(readSignIn(answer(changes), 'b@x.test', goal).kind).toBe(kind);
});
