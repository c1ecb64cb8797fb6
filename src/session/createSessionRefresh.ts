import { isSameAddress } from '@/services/api/isSameAddress';
import { accepted } from '@/services/api/accepted';
import type { refreshAccessToken, unifiedLogin } from '@/services/api/auth';
import type { AuthUser } from '@/services/api/types';

import { RENEWAL } from './createGuardedWrites';
import type { SavedAccounts } from './createSavedAccounts';
import type { SessionCore } from './createSessionCore';
import type { SignIn } from './createSignIn';
import type { AuthStore, RememberedLogin } from './types';
import { personalContextOf } from './walletContexts';

type Server = {
  unifiedLogin: typeof unifiedLogin;
  refreshAccessToken: typeof refreshAccessToken;
};

/** Renews a stored session, also that of a signed-out account. */
export function createSessionRefresh(
  core: SessionCore,
  { loginWithContexts }: SignIn,
  { getRememberedLogin, getRememberedLoginForEmail }: SavedAccounts,
  server: Server,
) {
  const { records, writes } = core;
  const { secrets } = core.storage;

  async function storeRenewedToken(
    { accessToken, user: answered }: { accessToken: string; user?: AuthUser },
    startedWith: { revision: number; token: string | null },
  ) {
    const [stored, binding, user, contexts] = await Promise.all([
      records.getAccessToken(),
      records.getBinding(),
      records.getAuthUser(),
      records.getAuthContexts(),
    ]);
    const isUntouched = writes.getSessionSnapshot().revision === startedWith.revision + 1;
    if (!isUntouched || stored !== startedWith.token) return false;

    const wallet = answered?.walletAddress;
    if (user && wallet && !isSameAddress(user.walletAddress, wallet)) return false;
    const isBoundToAnswer =
      binding?.token === startedWith.token &&
      binding?.userId === user?.id &&
      isSameAddress(binding?.walletAddress, wallet) &&
      isSameAddress(personalContextOf(contexts)?.walletAddress, wallet);
    if (binding && !isBoundToAnswer) return false;

    await secrets.setItem('accessToken', accessToken);
    if (binding) {
      const renewed = { ...binding, token: accessToken };
      await secrets.setItem('financialSessionBinding', JSON.stringify(renewed));
    } else {
      await secrets.removeItem('financialSessionBinding');
    }
    return true;
  }

  async function refresh(): Promise<boolean> {
    const { revision, pending } = writes.getSessionSnapshot();
    if (pending) return false;
    core.moveActivationEpoch();
    const step = writes.stepsAt(revision);
    const [token, user, marker] = await step(
      Promise.all([
        records.getAccessToken(),
        records.getAuthUser(),
        secrets.getItem('authSessionPending'),
      ]),
    );
    if (marker === RENEWAL) {
      // Any write makes up for the one that was stopped. The app then works while the server is asked.
      await writes.writeAuthSession(async () => {}, undefined, RENEWAL);
      return refresh();
    }

    /** Null when the server didn't accept the password. */
    async function signInWith({ email, password }: RememberedLogin, expected: AuthUser | null) {
      const { code, data } = await step(server.unifiedLogin(email, password));
      if (code !== 0 || data.role !== 'user') return null;
      const isExpected =
        !expected ||
        (data.user.id === expected.id &&
          isSameAddress(data.user.walletAddress, expected.walletAddress));
      const isRenewal = expected !== null && token !== null;
      return isExpected && loginWithContexts(data, { revision, token }, { isRenewal });
    }

    const rememberedLogin = user
      ? user.email && getRememberedLoginForEmail(user.email)
      : getRememberedLogin();
    const login = await step(Promise.resolve(rememberedLogin));
    const isSignedIn = login ? await signInWith(login, user) : null;
    if (isSignedIn !== null) return isSignedIn;

    const [role, staffLogin] = await step(
      Promise.all([records.getStoredRole(), secrets.getItem('merchantCredentials')]),
    );
    if (role === 'merchant' && staffLogin) {
      const isStaffSignedIn = await signInWith(JSON.parse(staffLogin), null);
      if (isStaffSignedIn !== null) return isStaffSignedIn;
    }

    const refreshToken = await step(secrets.getItem('refreshToken'));
    if (!refreshToken) return false;
    const data = await step(accepted(server.refreshAccessToken(refreshToken)));
    if (!data.accessToken) return false;
    const startedWith = { revision, token };
    return writes.writeAuthSession(() => storeRenewedToken(data, startedWith), undefined, RENEWAL);
  }

  return {
    // No renewal is an answer, not a failure.
    refreshSession: () => core.announceRenewal(refresh().catch(() => false)),
  } satisfies Partial<AuthStore>;
}
