import { accountTokensKey } from '@/environment/createEnvironmentStorage';
import { accepted } from '@/services/api/accepted';
import { getApiErrorStatus, isOutcomeUnknown } from '@/services/api/apiError';
import { isSameAddress } from '@/services/api/isSameAddress';
import type { refreshAccessToken, unifiedLogin } from '@/services/api/signIn';
import type { AuthUser } from '@/services/api/types';

import { RENEWAL } from './createGuardedWrites';
import type { Renewal } from './createTokenRenewal';
import type { SavedAccounts } from './createSavedAccounts';
import type { SessionCore } from './createSessionCore';
import type { SignIn } from './createSignIn';
import type { AuthStore, RememberedLogin } from './types';
import { personalContextOf } from './walletContexts';

type Server = {
  unifiedLogin: typeof unifiedLogin;
  refreshAccessToken: typeof refreshAccessToken;
};

const UNDECIDED: Renewal = { kind: 'undecided' };
const REFUSED: Renewal = { kind: 'refused' };

const isRefusal = (error: unknown) => !isOutcomeUnknown(error);
/** Whoever asks too often learns nothing about their token. */
const isRefusalOfToken = (error: unknown) => isRefusal(error) && getApiErrorStatus(error) !== 429;

/** Null when the server said no. Fails when nobody knows what it says. */
const unless = <T>(isNo: (error: unknown) => boolean, answer: Promise<T>) =>
  answer.catch((error) => {
    if (isNo(error)) return null;
    throw error;
  });

/** Renews a stored session, also that of a signed-out account. */
export function createSessionRefresh(
  core: SessionCore,
  { loginWithContexts }: SignIn,
  { getRememberedLogin, getRememberedLoginForEmail, updateCurrentAccountUser }: SavedAccounts,
  server: Server,
) {
  const { records, writes } = core;
  const { secrets } = core.storage;

  async function storeRenewedToken(
    { accessToken, user: answered }: { accessToken: string; user?: AuthUser },
    startedWith: { revision: number; token: string | null; refreshToken: string },
  ): Promise<Renewal> {
    const [stored, binding, user, contexts] = await Promise.all([
      records.getAccessToken(),
      records.getBinding(),
      records.getAuthUser(),
      records.getAuthContexts(),
    ]);
    const isUntouched = writes.getSessionSnapshot().revision === startedWith.revision + 1;
    if (!isUntouched || stored !== startedWith.token) return UNDECIDED;

    const wallet = answered?.walletAddress;
    if (user && wallet && !isSameAddress(user.walletAddress, wallet)) return REFUSED;
    const isBoundToAnswer =
      binding?.token === startedWith.token &&
      binding?.userId === user?.id &&
      isSameAddress(binding?.walletAddress, wallet) &&
      isSameAddress(personalContextOf(contexts)?.walletAddress, wallet);
    if (binding && !isBoundToAnswer) return REFUSED;

    await secrets.setItem('accessToken', accessToken);
    if (binding) {
      const renewed = { ...binding, token: accessToken };
      await secrets.setItem('financialSessionBinding', JSON.stringify(renewed));
    } else {
      await secrets.removeItem('financialSessionBinding');
    }
    if (user) {
      // A sign-out has removed them: from here on other accounts may switch to this one again.
      const { refreshToken } = startedWith;
      const tokens = JSON.stringify({ accessToken, refreshToken });
      await secrets.setItem(accountTokensKey(user.publicId), tokens);
    }
    return { kind: 'renewed', token: accessToken };
  }

  /** What was changed elsewhere: another e-mail address, a first password. */
  async function followUser(answered: AuthUser | undefined, token: string) {
    const { revision } = writes.getSessionSnapshot();
    const stored = await records.getAuthUser();
    if (!answered || answered.id !== stored?.id) return;
    const { email = stored.email, hasPassword = stored.hasPassword } = answered;
    if (email === stored.email && hasPassword === stored.hasPassword) return;
    await updateCurrentAccountUser({ email, hasPassword }, { revision, token });
  }

  /** Fails when nobody knows whether the session can be renewed. */
  async function refresh(): Promise<Renewal> {
    const { revision } = writes.getSessionSnapshot();
    if (!core.renewals.mayBegin()) return UNDECIDED;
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
    const decide = (renewal: Renewal) => {
      core.renewals.settle(token, renewal);
      return renewal;
    };

    /** Null when the server didn't accept the password: the refresh token may still be good. */
    async function signInWith({ email, password }: RememberedLogin, expected: AuthUser | null) {
      const answer = await step(unless(isRefusal, server.unifiedLogin(email, password)));
      if (answer?.code !== 0 || answer.data.role !== 'user') return null;
      const { data } = answer;
      const isExpected =
        !expected ||
        (data.user.id === expected.id &&
          isSameAddress(data.user.walletAddress, expected.walletAddress));
      if (!isExpected) return decide(REFUSED);
      const isRenewal = expected !== null && token !== null;
      const isStored = await loginWithContexts(data, { revision, token }, { isRenewal });
      return decide(isStored ? { kind: 'renewed', token: data.accessToken } : UNDECIDED);
    }

    const rememberedLogin = user
      ? user.email && getRememberedLoginForEmail(user.email)
      : getRememberedLogin();
    const login = await step(Promise.resolve(rememberedLogin));
    const signedIn = login ? await signInWith(login, user) : null;
    if (signedIn) return signedIn;

    const [role, staffLogin] = await step(
      Promise.all([records.getStoredRole(), records.getStaffLogin()]),
    );
    if (role === 'merchant' && staffLogin) {
      const staffSignedIn = await signInWith(staffLogin, null);
      if (staffSignedIn) return staffSignedIn;
    }

    const refreshToken = await step(secrets.getItem('refreshToken'));
    if (!refreshToken) return decide(REFUSED);
    const data = await step(
      unless(isRefusalOfToken, accepted(server.refreshAccessToken(refreshToken))),
    );
    if (!data?.accessToken) return decide(REFUSED);
    const startedWith = { revision, token, refreshToken };
    const renewal = await writes.writeAuthSession(
      () => storeRenewedToken(data, startedWith),
      undefined,
      RENEWAL,
    );
    if (renewal.kind === 'renewed') {
      followUser(data.user, renewal.token).catch(() => {
        // The next renewal brings it again.
      });
    }
    return decide(renewal);
  }

  const renew = () => refresh().catch(() => UNDECIDED);

  core.renewals.setRenewer((refused) =>
    core.renewals.announce(
      records.getAccessToken().then(
        // A token that isn't stored any more has nothing to be renewed for.
        (stored) => (stored === refused ? renew() : UNDECIDED),
        () => UNDECIDED,
      ),
    ),
  );

  const renewSession = async () => (await core.renewals.announce(renew())).kind;

  return {
    renewSession,
    refreshSession: async () => (await renewSession()) === 'renewed',
  } satisfies Partial<AuthStore>;
}
