/*
 * Drives the session store through sign-ins of ada, ben and eve and checks what it stores, refuses
 * and announces. `setUp` signs one account in and takes an owner proof; a later sign-in or change
 * of wallets makes that proof stale, which is how the tests play a caller who comes too late. Some
 * tests alter the raw secrets to get a session without a binding, or with a token that doesn't fit
 * it. Each test builds its own session, so no state passes from one to the next.
 */
import type { AuthContext } from '@/services/api/types';

import { createTestSession, testAccount } from './session.testing';

/**
 * Counts as a merchant wallet by its `type`. Its id isn't "personal", so `defaultContextOf` finds
 * it only when the server names "merchant:7".
 */
const staff: AuthContext = {
  contextId: 'merchant:7',
  type: 'MERCHANT_STAFF',
  walletAddress: '0xSHOP',
  label: 'Shop',
};

async function setUp(name = 'ada') {
  const session = createTestSession();
  await session.signInAs(name);
  // Taken after the sign-in: before it there is no account to stand for, and the `!` would hide a
  // null.
  return { ...session, owner: (await session.authStore.getAccountOwner())! };
}

describe('signing in', () => {
  test('stores the whole account and binds it to its wallet, in any letter case', async () => {
    const { authStore, server } = createTestSession();
    const signedIn = server.signIn('ada');
    // Only the user's address is lowered, the wallet keeps its spelling. `storeSession` must still
    // see one address, or it would remove the binding; the expected answers carry the wallet's
    // spelling.
    const user = { ...signedIn.user, walletAddress: signedIn.user.walletAddress.toLowerCase() };
    expect(await authStore.loginWithContexts({ ...signedIn, user })).toBe(true);
    expect(await authStore.getFinancialSession()).toMatchObject({
      userId: 'id-ada',
      walletAddress: '0xWALLET-ada',
    });
    expect(await authStore.getSessionIdentity()).toEqual({
      loginType: 'consumer',
      did: '0xWALLET-ada',
    });
  });

  // `defaultContextOf` finds nothing in either case: the staff wallet is neither "personal" nor
  // "other", and an empty list has no match even for "personal".
  test.each([
    ['names no wallet that it knows', [staff], 'other'],
    ['has no wallet', [], 'personal'],
  ])('fails before anything moves when the answer %s', async (_, contexts, defaultContextId) => {
    const { authStore, server, getSessionSnapshot } = await setUp();
    const before = getSessionSnapshot();
    const attempt = { ...server.signIn('ben'), contexts, defaultContextId };
    await expect(authStore.loginWithContexts(attempt)).rejects.toThrow(
      'Default auth context not found',
    );
    // `toBe` asks for the same object, so even a revision that moved for a failed attempt would
    // show.
    expect(getSessionSnapshot()).toBe(before);
  });

  // The answers lack a refresh token, the user's wallet address and the whole user. The spread
  // lets `undefined` replace the good user, and `as never` gets the broken shape past the types.
  test.each([{ refreshToken: '' }, { user: { id: 'id-ben' } }, { user: undefined }])(
    'leaves whoever is signed in alone when the answer has %j',
    async (part) => {
      const { authStore, server, owner } = await setUp();
      const attempt = { ...server.signIn('ben'), ...part } as never;
      await expect(authStore.loginWithContexts(attempt)).rejects.toThrow('Incomplete');
      expect(await authStore.isCurrentAccountOwner(owner)).toBe(true);
    },
  );

  test('works for somebody with a merchant wallet only, who may not move money', async () => {
    const { authStore, server } = createTestSession();
    const attempt = { ...server.signIn('ada'), contexts: [staff], defaultContextId: 'merchant:7' };
    await authStore.loginWithContexts(attempt);
    expect(await authStore.getUserRole()).toBe('merchant');
    // The wallet has no `staffId`, so the 7 comes from its id, "merchant:7"; the absent
    // `merchantId` is given as an empty text.
    expect(await authStore.getSessionIdentity()).toEqual({
      loginType: 'staff-email',
      email: 'ada@tavrin.example',
      merchantId: '',
      staffId: '7',
      staffRole: 'STAFF',
      subWalletId: undefined,
    });
    // Without a personal wallet `storeSession` leaves no binding, and here a missing binding must
    // not lead to a question to the server.
    expect(await authStore.prepareFinancialSession()).toBeNull();
    expect(server.requests).toEqual([]);
  });

  test('puts the account first among the saved ones', async () => {
    const { signInAs, authStore } = await setUp();
    await signInAs('ben');
    await signInAs('eve');
    await signInAs('ben');
    const saved = await authStore.getSavedAccounts();
    // The list grows from ada to ben, ada and then eve, ben, ada. The second sign-in of ben moves
    // the entry to the front instead of adding another.
    expect(saved.map(({ publicId }) => publicId)).toEqual(['ben', 'eve', 'ada']);
  });

  test('shows the new screens once, when nothing of the old account is left', async () => {
    const { signInAs, registerLogoutHook, accountScreens, secret } = await setUp();
    let cached = 'of ada';
    registerLogoutHook(() => (cached = ''));
    const shown: unknown[] = [];
    accountScreens.subscribe(() => {
      // Calls during the switch are skipped, so `shown` holds only what screens would draw
      // afterwards. One entry means one such call, with the hook run, the write marker gone and
      // ben's token stored.
      if (accountScreens.getSnapshot().switching) return;
      shown.push([cached, secret('authSessionPending'), secret('accessToken')]);
    });
    await signInAs('ben');
    expect(shown).toEqual([['', undefined, expect.stringContaining('ben')]]);
  });

  test('stores nothing for an attempt that somebody else overtook', async () => {
    const { signInAs, authStore, server, owner } = await setUp();
    await signInAs('ben');
    // `owner` dates from ada's sign-in and ben's made it stale. Being overtaken is answered with
    // false, not with an error.
    expect(await authStore.loginWithContexts(server.signIn('eve'), owner)).toBe(false);
    expect((await authStore.getAuthUser())?.publicId).toBe('ben');
  });
});

describe('the wallets of an account', () => {
  const { contexts } = testAccount('ada');

  test('are taken over from the server; the chosen one stays while it exists', async () => {
    const { authStore, owner, getSessionSnapshot } = await setUp();
    expect(await authStore.syncAuthContexts(contexts, owner)).toBe(true);
    expect(getSessionSnapshot().revision).toBe(owner.revision); // the same list is no write

    // A longer list is a real write and moves the revision, so `owner` is spent after this line
    // and the later steps take a fresh one.
    expect(await authStore.syncAuthContexts([...contexts, staff], owner)).toBe(true);
    expect(await authStore.syncAuthContexts(contexts, owner)).toBe(false); // its own write moved on
    await authStore.setActiveContextId('merchant:7', (await authStore.getAccountOwner())!);
    expect(await authStore.getUserRole()).toBe('merchant');

    // This list no longer has "merchant:7", the active wallet, so the choice falls back to
    // "personal" and the role follows it.
    await authStore.syncAuthContexts(contexts, (await authStore.getAccountOwner())!);
    expect(await authStore.getActiveContextId()).toBe('personal');
    expect(await authStore.getUserRole()).toBe('consumer');
  });

  test.each([
    ['no personal one', [staff]],
    ['one twice', [...contexts, staff, staff]],
    ["somebody else's", testAccount('ben').contexts],
  ])('are refused with %s', async (_, wrong) => {
    const { authStore, owner } = await setUp();
    await expect(authStore.syncAuthContexts(wrong, owner)).rejects.toThrow(
      'Invalid wallet contexts',
    );
  });

  test('are chosen by their own account only, and only if they exist', async () => {
    const { signInAs, authStore, owner } = await setUp();
    await expect(authStore.setActiveContextId('unknown', owner)).rejects.toThrow(
      'Unknown auth context',
    );
    await signInAs('ben');
    // A stale owner fails differently from an unknown id: "personal" was a valid choice for ada,
    // but ada is no longer signed in.
    await expect(authStore.setActiveContextId('personal', owner)).rejects.toThrow(
      'SESSION_CHANGED',
    );
  });
});

describe('a session without binding', () => {
  async function setUpUnbound() {
    const session = await setUp();
    // Removes the binding alone; the token, user and wallets stay, so the account still counts as
    // signed in.
    session.secrets.delete('auth.production.financialSessionBinding');
    return session;
  }

  test('is bound after one question to the server, whoever asks', async () => {
    const { authStore, server } = await setUpUnbound();
    // Both calls start before either has an answer. They must share one request and get the very
    // same object.
    const [one, other] = await Promise.all([
      authStore.prepareFinancialSession(),
      authStore.prepareFinancialSession(),
    ]);
    expect(one).toMatchObject({ publicId: 'ada' });
    expect(other).toBe(one);
    expect(server.requests.map(({ path }) => path)).toEqual(['/auth/whoami']);
    expect(await authStore.isCurrentFinancialSession(one!)).toBe(true);
  });

  test('stays unbound when the server knows the token as somebody else', async () => {
    const { authStore, secrets } = await setUpUnbound();
    // The stored user is still ada while the token is ben's. Binding them would tie ada's user id
    // to a token of another account.
    secrets.set('auth.production.accessToken', 'ben/access/9');
    expect(await authStore.prepareFinancialSession()).toBeNull();
    expect(secrets.has('auth.production.financialSessionBinding')).toBe(false);
  });

  test('keeps a binding that does not match, and asks nobody', async () => {
    const { authStore, secrets, server } = await setUp();
    // The binding still holds the token from the sign-in, so it doesn't fit this one, though both
    // are ada's. Only a missing binding is worth a question, not a wrong one.
    secrets.set('auth.production.accessToken', 'ada/access/9');
    expect(await authStore.prepareFinancialSession()).toBeNull();
    expect(server.requests).toEqual([]);
  });
});

test('a changed profile reaches the user and the saved account, for its owner only', async () => {
  const { signInAs, authStore, owner } = await setUp();
  const listener = jest.fn();
  authStore.subscribeProfile(listener);
  // The second change carries `avatarUrl: undefined`, which must not erase "ada.png". Both use the
  // same owner, so a profile change doesn't make it stale.
  const changes = [{ avatarUrl: 'ada.png' }, { nickname: 'Ada', avatarUrl: undefined }];
  for (const change of changes) {
    expect(await authStore.updateCurrentAccountUser(change, owner)).toBe(true);
  }
  expect(await authStore.getAuthUser()).toMatchObject({ nickname: 'Ada', avatarUrl: 'ada.png' });
  expect(await authStore.getSavedAccounts()).toMatchObject([{ nickname: 'Ada' }]);

  // Not awaited yet: the update has to be refused while the switch is still under way. The
  // listener count stays at two, one for each accepted change.
  const signingIn = signInAs('ben');
  expect(await authStore.updateCurrentAccountUser({ nickname: 'Eve' }, owner)).toBe(false);
  await signingIn;
  expect(listener).toHaveBeenCalledTimes(2);
});
