import type { ServerEnvironmentSnapshot } from '@/environment';
import type { AuthContext, AuthUser, LoginResult } from '@/services/api/types';

import type { Renewal } from './createTokenRenewal';

/** The same object until one of the three changed. */
export type SessionSnapshot = {
  /** Moves whenever the session starts or ends to change; what was captured before is stale. */
  readonly revision: number;
  /** A change is waiting or running. */
  readonly pending: boolean;
  /** A change died half-way: nobody counts as signed in until somebody signs in or out. */
  readonly poisoned: boolean;
};

/** Stands for the signed-in account as it was when taken. */
export type AccountOwner = { readonly token: string; readonly revision: number };

/** Stands for a signed-in account whose personal wallet may move money. */
export type FinancialSession = {
  readonly userId: string;
  readonly publicId: string;
  readonly token: string;
  readonly walletAddress: string;
  readonly revision: number;
  readonly environment: ServerEnvironmentSnapshot;
};

/** Proves that a sign-out is still the last thing that happened to the session. */
export type SignOutEpochs = { readonly identityEpoch: number; readonly activationEpoch: number };

export type MerchantIdentity = {
  email: string;
  merchantId: string;
  staffId: string;
  staffRole: string;
  subWalletId?: string;
};

export type SessionIdentity =
  { loginType: 'consumer'; did: string } | ({ loginType: 'staff-email' } & MerchantIdentity);

export type RememberedLogin = { email: string; password: string };

/** What a sign-in hands over: a `LoginResult`, of which the session reads these fields. */
export type NewSession = Pick<LoginResult, 'accessToken' | 'refreshToken' | 'user' | 'contexts'> & {
  defaultContextId?: string;
};

/** The session as a sign-in attempt found it; without a token when nobody was signed in. */
export type SignInOwner = { readonly revision: number; readonly token?: string | null };

/** After the last two nothing has changed, and nobody knows whether the account's tokens still work. */
export type AccountSwitchResult = 'ok' | 'reauth-required' | 'server-away' | 'server-stumbled';

export type AuthStore = {
  /** Completes once no change of the session waits or runs. */
  waitForSessionSettled(): Promise<void>;

  // Proofs that work carries across its waits. None of these ever fails: null or false instead.
  /** `settled` waits for running changes first; without it they give null. */
  getAccountOwner(options?: { settled?: boolean }): Promise<AccountOwner | null>;
  /** Answered at once, without a look at the stored token. */
  isAccountOwnerCurrent(owner: AccountOwner): boolean;
  isCurrentAccountOwner(owner: AccountOwner): Promise<boolean>;
  isCurrentSignedOut(epochs: SignOutEpochs): Promise<boolean>;
  getFinancialSession(): Promise<FinancialSession | null>;
  /** As `getFinancialSession`; asks the server once when the account isn't yet bound to its wallet. */
  prepareFinancialSession(): Promise<FinancialSession | null>;
  isCurrentFinancialSession(session: FinancialSession): Promise<boolean>;

  /**
   * A token is stored, but a write that died left the rest of the session in doubt. Fails when the
   * storage can't be read: that says nothing about the session.
   */
  isSessionBroken(): Promise<boolean>;

  // What is stored. After a sign-out these still answer for the last account.
  getAccessToken(): Promise<string | null>;
  isLoggedIn(): Promise<boolean>;
  getAuthUser(): Promise<AuthUser | null>;
  getUserDid(): Promise<string | null>;
  getAuthContexts(): Promise<AuthContext[]>;
  getActiveContextId(): Promise<string | null>;
  getActiveContext(): Promise<AuthContext | null>;
  getUserRole(): Promise<string | null>;
  getSessionIdentity(): Promise<SessionIdentity | null>;
  /** Called after the name or picture of the current account changed. */
  subscribeProfile(listener: () => void): () => void;

  /** Removes the token if it is still the expected one; true when it did. */
  clearAccessToken(expected?: string, isStillCurrent?: () => boolean): Promise<boolean>;

  /** False when the session moved since `owner` was taken. */
  loginWithContexts(session: NewSession, owner?: SignInOwner): Promise<boolean>;
  /** False when `owner` is stale. */
  syncAuthContexts(contexts: AuthContext[], owner: AccountOwner): Promise<boolean>;
  /** Fails with "SESSION_CHANGED" or "Unknown auth context". */
  setActiveContextId(contextId: string, owner: AccountOwner): Promise<void>;

  getSavedAccounts(): Promise<AuthUser[]>;
  updateCurrentAccountUser(
    changes: Pick<Partial<AuthUser>, 'nickname' | 'avatarUrl' | 'email' | 'hasPassword'>,
    owner: AccountOwner,
    isStillCurrent?: () => boolean,
  ): Promise<boolean>;
  forgetSavedAccount(publicId: string): Promise<void>;
  /** Never fails. Asks for no finger: `askToOpen` of `appLock.ts` does, and comes first. */
  switchToAccount(publicId: string): Promise<AccountSwitchResult>;

  /**
   * The proof of this sign-out, or false when the owner was stale or something newer overtook it.
   * Without an owner, whoever is signed in is signed out.
   */
  logout(owner?: AccountOwner): Promise<SignOutEpochs | false>;
  /**
   * Erases the account from the device; without an owner, whichever is signed in. Fails with "Account
   * purge incomplete".
   */
  purge(owner?: AccountOwner): Promise<SignOutEpochs | false>;
  /** Renews a stored session; never fails. */
  refreshSession(): Promise<boolean>;
  /** The same, for whoever has to say why it wasn't renewed. */
  renewSession(): Promise<Renewal['kind']>;

  getRememberedLogin(): Promise<RememberedLogin | null>;
  getRememberedLoginForEmail(email: string): Promise<RememberedLogin | null>;
  setRememberedLogin(login: RememberedLogin): Promise<void>;
  clearRememberedLogin(): Promise<void>;
  isRememberLoginEnabled(): Promise<boolean>;
  setRememberLoginEnabled(isOn: boolean): Promise<void>;
};
