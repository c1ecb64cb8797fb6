/*
 * Drives a test session through switches, sign-outs, erasure and renewals, and checks what is left
 * in the stored secrets and records and what the server was asked. Every test starts from setUp,
 * where ben signed in last and is therefore current. The session pauses through waits, so a test
 * can hold or break one step, named by its request path or by "set" and a storage key. Holding a
 * step, letting everything else run and then releasing it is how two changes are made to overlap.
 */
import { createTestSession, createWaits } from './session.testing';

/** Ben is signed in, ada is saved. */
async function setUp() {
  const waits = createWaits();
  const session = createTestSession({ pause: waits.pause });
  await session.signInAs('ada');
  await session.signInAs('ben');
  // Read after both sign-ins, so it is ben's; later tests use its token to tell whether his
  // session was replaced.
  return { ...session, waits, owner: (await session.authStore.getAccountOwner())! };
}
const scoped = (key: string) => `auth.production.${key}`;
/**
 * A timer fires after the promise callbacks already queued, so work that isn't held has moved on
 * by then.
 */
const letEverythingRun = () => new Promise((resolve) => setTimeout(resolve));
const pathsOf = (requests: { path: string }[]) => requests.map(({ path }) => path);

test('a renewal brings what was changed elsewhere', async () => {
  const { authStore, owner } = await setUp();
  const { email, hasPassword } = (await authStore.getAuthUser())!;
  // Both fields differ from the real ones, hasPassword by negation whatever it was, so the match
  // at the end can't come from the local copy.
  const outdated = { email: 'old@example.test', hasPassword: !hasPassword };
  await authStore.updateCurrentAccountUser(outdated, owner);
  expect(await authStore.refreshSession()).toBe(true);
  // The user data may still be on its way when refreshSession resolves.
  await letEverythingRun();
  expect(await authStore.getAuthUser()).toMatchObject({ email, hasPassword });
  expect((await authStore.getSavedAccounts())[0]).toMatchObject({ email, hasPassword });
});

describe('switching to a saved account', () => {
  test('renews a token that the server refuses, and keeps the order of the list', async () => {
    const { authStore, server, secret } = await setUp();
    const saved = JSON.parse(secret('acctTokens.ada')!);
    // With the saved access token revoked, the first request for the contexts is refused. That
    // gives the three paths below: ask, renew, ask again.
    server.revoke(saved.accessToken);
    expect(await authStore.switchToAccount('ada')).toBe('ok');

    expect(pathsOf(server.requests)).toEqual(['/auth/contexts', '/auth/refresh', '/auth/contexts']);
    const accessToken = secret('accessToken');
    expect(accessToken).not.toBe(saved.accessToken);
    // Of ada's saved entry just the access token changes; the rest stays as it was.
    expect(JSON.parse(secret('acctTokens.ada')!)).toEqual({ ...saved, accessToken });
    expect(await authStore.getFinancialSession()).toMatchObject({ publicId: 'ada' });
    // Ben stays on top although ada is current now, so a switch doesn't reorder the list as a
    // sign-in does.
    expect((await authStore.getSavedAccounts())[0]?.publicId).toBe('ben');
  });

  test('says so when the server is out of reach, and asks for no password', async () => {
    const { authStore, waits, owner } = await setUp();
    // A failed request must not look like a refused one: "server-away" leaves ben's session in
    // place and doesn't send anybody to the password screen.
    waits.break('/auth/contexts');
    expect(await authStore.switchToAccount('ada')).toBe('server-away');
    expect(await authStore.getAccessToken()).toBe(owner.token);
  });

  test('refuses an account whose wallet is another one now', async () => {
    const { authStore, records, owner } = await setUp();
    const accounts = await authStore.getSavedAccounts();
    // The saved wallet is altered instead of the server's, which makes the same mismatch once the
    // switch compares the two.
    records.set(
      scoped('savedAccounts'),
      JSON.stringify(accounts.map((account) => ({ ...account, walletAddress: '0xOLD' }))),
    );
    expect(await authStore.switchToAccount('ada')).toBe('reauth-required');
    expect(await authStore.getAccessToken()).toBe(owner.token);
  });

  test('moves the revision at once, but not while the session changes', async () => {
    const { authStore, signInAs, getSessionSnapshot, accountScreens } = await setUp();
    const { revision } = getSessionSnapshot();
    const switching = authStore.switchToAccount('nobody');
    // Read before the switch is awaited, so the revision has to move within the call itself. It
    // stays there after the failure: a refused switch doesn't take its step back or add another.
    expect(getSessionSnapshot().revision).toBe(revision + 1);
    expect(accountScreens.getSnapshot().switching).toBe(true);
    expect(await switching).toBe('reauth-required');
    expect(getSessionSnapshot().revision).toBe(revision + 1);
    expect(accountScreens.getSnapshot().switching).toBe(false);

    const signingIn = signInAs('eve');
    // The sign-in is already running, so this switch is turned away without a step of its own.
    expect(await authStore.switchToAccount('ada')).toBe('reauth-required');
    await signingIn;
    // One step came from the switch to "nobody"; the sign-in accounts for the other two.
    expect(getSessionSnapshot().revision).toBe(revision + 3);
  });

  test('signs out when the new session cannot be stored', async () => {
    const { authStore, getSessionSnapshot, waits } = await setUp();
    // Storing breaks off partway. What is stored may then belong to two accounts, so the session
    // ends as signed out and poisoned rather than going back to ben.
    waits.break(`set ${scoped('authContexts')}`);
    expect(await authStore.switchToAccount('ada')).toBe('reauth-required');
    expect(await authStore.isLoggedIn()).toBe(false);
    expect(getSessionSnapshot().poisoned).toBe(true);
  });

  test('is not ended by a wallet that the server confirms meanwhile', async () => {
    const { authStore, subscribeSessionChanges, secrets, waits } = await setUp();
    // Without the stored binding, preparing the financial session has a wallet to confirm again.
    // The listener starts that on each session change, while the switch still waits for its held
    // answer.
    secrets.delete(scoped('financialSessionBinding'));
    subscribeSessionChanges(() => void authStore.prepareFinancialSession());
    const answer = waits.hold('/auth/contexts');
    const switching = authStore.switchToAccount('ada');
    await letEverythingRun();
    answer();
    expect(await switching).toBe('ok');
  });

  test('stays a success when a listener begins the next change', async () => {
    const { authStore, registerLogoutHook } = await setUp();
    // The hook runs as part of the switch and starts another change without waiting for it. The
    // token isn't the current one, and the switch must still report its own result.
    registerLogoutHook(() => void authStore.clearAccessToken("somebody else's"));
    expect(await authStore.switchToAccount('ada')).toBe('ok');
  });

  test('lets everybody drop the old data even when a sign-out comes in between', async () => {
    const { authStore, registerLogoutHook, waits } = await setUp();
    const hook = jest.fn();
    registerLogoutHook(hook);
    // Stops the switch in the middle of storing ada's session, so that the sign-out arrives while
    // it is half done.
    const storing = waits.hold(`set ${scoped('authUser')}`);
    const switching = authStore.switchToAccount('ada');
    await letEverythingRun();
    // Not awaited until the held write goes on, so the two changes really overlap.
    const signingOut = authStore.logout();
    storing();
    expect(await switching).toBe('reauth-required');
    await signingOut;
    // Once for the switch and once for the sign-out, although the switch itself reports failure:
    // screens must have dropped ben's data in either case.
    expect(hook).toHaveBeenCalledTimes(2);
    expect(await authStore.isLoggedIn()).toBe(false);
  });
});

describe('signing out', () => {
  test('keeps the account for later, but for its own person alone', async () => {
    const { authStore, signInAs } = await setUp();
    await authStore.logout();
    await signInAs('eve');
    // After a sign-out the account stays listed, but opening it from eve's session takes a
    // sign-in.
    expect(await authStore.switchToAccount('ben')).toBe('reauth-required');
    expect((await authStore.getSavedAccounts()).map(({ publicId }) => publicId)).toContain('ben');

    await signInAs('ben');
    await authStore.logout();
    // This renewal is what differs from the first half: ben is signed in again when eve arrives,
    // so his saved account may be opened from hers.
    await authStore.refreshSession(); // after a finger
    await signInAs('eve');
    expect(await authStore.switchToAccount('ben')).toBe('ok');
  });

  test('proves itself until anything happens', async () => {
    const { authStore, owner, secret } = await setUp();
    const epochs = await authStore.logout(owner);
    // logout gives false when it didn't happen, otherwise epochs that can be checked later. They
    // hold as long as the session hasn't changed since.
    expect(epochs && (await authStore.isCurrentSignedOut(epochs))).toBe(true);
    // The refresh token and the user outlast the sign-out; the renewal below needs them, and by
    // succeeding it makes the old proof void.
    expect(secret('refreshToken')).toBeDefined();
    expect((await authStore.getAuthUser())?.publicId).toBe('ben');

    expect(await authStore.refreshSession()).toBe(true);
    expect(epochs && (await authStore.isCurrentSignedOut(epochs))).toBe(false);
    expect(await authStore.prepareFinancialSession()).toMatchObject({ publicId: 'ben' });
  });

  test('stops push messages first, issues no proof meanwhile, and survives their failure', async () => {
    const { authStore, registerSessionCleanup, owner } = await setUp();
    jest.spyOn(console, 'warn').mockImplementation();
    const seen: unknown[] = [];
    registerSessionCleanup({
      async teardownPush(token) {
        // Records the state from within the cleanup: the old token is still handed over for the
        // push teardown, while getAccountOwner already answers null.
        seen.push(token, await authStore.getAccountOwner());
        throw new Error('offline');
      },
    });
    expect(await authStore.logout(owner)).toBeTruthy();
    expect(seen).toEqual([owner.token, null]);
    expect(await authStore.isLoggedIn()).toBe(false);
  });

  test('waits for no renewal that it has overtaken', async () => {
    const { authStore, waits, owner } = await setUp();
    // The function that would release the answer is dropped, so this renewal never finishes;
    // logout would hang here if it waited for it.
    waits.hold('/auth/refresh'); // the server is silent
    void authStore.refreshSession();
    await letEverythingRun();
    const epochs = await authStore.logout(owner);
    // Clearing the token that was already signed out changes nothing, so the proof stays good.
    expect(await authStore.clearAccessToken(owner.token)).toBe(false);
    expect(epochs && (await authStore.isCurrentSignedOut(epochs))).toBe(true);
  });

  test('does nothing for a stale owner, and gives way to a newer sign-in', async () => {
    const { authStore, signInAs, registerSessionCleanup, owner } = await setUp();
    let signingIn: Promise<boolean> | undefined;
    // Eve's sign-in begins in the middle of ben's sign-out, which then has to report false and
    // leave her session alone.
    registerSessionCleanup({ teardownPush: async () => (signingIn = signInAs('eve')) });
    expect(await authStore.logout(owner)).toBe(false);
    await signingIn;
    // Now the owner is stale from the start, since eve is current.
    expect(await authStore.logout(owner)).toBe(false);
    expect(await authStore.getFinancialSession()).toMatchObject({ publicId: 'eve' });
  });
});

describe('erasing an account', () => {
  test('leaves only the other saved accounts', async () => {
    const { authStore, registerSessionCleanup, owner, secrets, records } = await setUp();
    const clearBiometricPreferences = jest.fn();
    const revokeChatConsent = jest.fn();
    registerSessionCleanup({ clearBiometricPreferences, revokeChatConsent });
    // Gives the purge a remembered password to erase as well.
    await authStore.setRememberedLogin({ email: 'ben@tavrin.example', password: 'secret' });

    expect(await authStore.purge(owner)).toBeTruthy();
    // Compares the complete lists of keys, so anything of ben's that was left behind fails the
    // test, whatever it is called.
    expect([...secrets.keys()]).toEqual([scoped('acctTokens.ada')]);
    expect([...records.keys()]).toEqual([scoped('savedAccounts')]);
    expect(await authStore.getSavedAccounts()).toMatchObject([{ publicId: 'ada' }]);
    // The wallet address has to reach the cleanup although the account is being erased, because
    // locks are found by it.
    expect(clearBiometricPreferences).toHaveBeenCalledWith(
      expect.objectContaining({ walletAddress: '0xWALLET-ben' }),
    );
    expect(revokeChatConsent).toHaveBeenCalled();
  });

  test('attempts everything and tells when something is left', async () => {
    const { authStore, registerSessionCleanup, owner, secrets } = await setUp();
    registerSessionCleanup({ revokeChatConsent: () => Promise.reject(new Error('full')) });
    await expect(authStore.purge(owner)).rejects.toThrow('Account purge incomplete');
    // Ben's secrets are gone despite the failed cleanup, but authSessionPending stays, which a
    // complete purge removes too.
    expect([...secrets.keys()]).toEqual([scoped('acctTokens.ada'), scoped('authSessionPending')]);
    expect(await authStore.getAuthUser()).toBeNull();
  });
});

describe('renewing a session', () => {
  test('signs in again with the remembered password, without disturbing the account', async () => {
    const { authStore, server, accountScreens, registerLogoutHook } = await setUp();
    const hook = jest.fn();
    registerLogoutHook(hook);
    const screens = accountScreens.getSnapshot();
    // Spaces and capitals differ from ben's address on purpose; it must still count as his.
    await authStore.setRememberedLogin({ email: ' Ben@Tavrin.example ', password: 'secret' });
    expect(await authStore.refreshSession()).toBe(true);
    expect(pathsOf(server.requests)).toEqual(['/auth/login/unified']);
    expect(await authStore.getFinancialSession()).toMatchObject({ publicId: 'ben' });
    // toBe compares identity: the snapshot has to be the same object, not an equal one.
    expect(accountScreens.getSnapshot()).toBe(screens); // what somebody is typing stays
    expect(hook).not.toHaveBeenCalled();

    await authStore.logout();
    expect(await authStore.refreshSession()).toBe(true);
    // The sign-out calls the hook once, and the renewal that brings ben back calls it again,
    // unlike the one above that found him signed in.
    expect(hook).toHaveBeenCalledTimes(2);
  });

  test("uses the refresh token when the password is another account's", async () => {
    const { authStore, server, owner } = await setUp();
    // Ben is current, so ada's password must stay unused: the single request is to /auth/refresh,
    // and the new token is still ben's.
    await authStore.setRememberedLogin({ email: 'ada@tavrin.example', password: 'secret' });
    expect(await authStore.refreshSession()).toBe(true);
    expect(pathsOf(server.requests)).toEqual(['/auth/refresh']);
    const session = await authStore.getFinancialSession();
    expect(session).toMatchObject({ publicId: 'ben' });
    expect(session?.token).not.toBe(owner.token);
  });

  test('signs nobody in when the password now belongs to somebody else', async () => {
    const { authStore, records, owner } = await setUp();
    await authStore.setRememberedLogin({ email: 'ben@tavrin.example', password: 'secret' });
    // The same e-mail with another stored id stands for an address that has passed to a new
    // person. The login may succeed on the server, yet its session isn't taken over.
    const user = { ...(await authStore.getAuthUser()), id: 'id-older-ben' };
    records.set(scoped('authUser'), JSON.stringify(user));
    expect(await authStore.refreshSession()).toBe(false);
    expect(await authStore.getAccessToken()).toBe(owner.token);
  });

  test('outlives the refusal of the token that it replaces', async () => {
    const { authStore, apiRequest, server, waits, owner } = await setUp();
    const answer = waits.hold('/auth/refresh');
    const refreshing = authStore.refreshSession();
    // The old token dies while its replacement is held back, so the wallet request is refused in
    // between. It must wait for the renewal and succeed, not sign ben out.
    server.revoke(owner.token);
    const asked = apiRequest('/wallet');
    await letEverythingRun();
    answer();
    expect(await refreshing).toBe(true);
    expect(await asked).toMatchObject({ data: { account: 'ben' } });
    expect(await authStore.isLoggedIn()).toBe(true);
  });

  test('drops an answer that comes after a new sign-in', async () => {
    const { authStore, signInAs, waits } = await setUp();
    const answer = waits.hold('/auth/refresh');
    const refreshing = authStore.refreshSession();
    // Lets the renewal reach the held request before ada signs in, so its answer belongs to a
    // session that is over.
    await letEverythingRun();
    await signInAs('ada');
    answer();
    expect(await refreshing).toBe(false);
    expect(await authStore.getFinancialSession()).toMatchObject({ publicId: 'ada' });
  });
});
