/*
 * Requests about accounts: signing in, resetting a password, listing wallets, changing a password
 * or e-mail, and approving what was started on the web console. The functions keep no state, so
 * codes and tokens that a later step needs are handed back to the caller or must be kept by it.
 * E-mail addresses pass through the same normalisation wherever they are sent. Requests for a
 * signed-in person mostly accept a caller, whose options are added to the request.
 */
import { callerOptions, type Caller } from './caller';
import { apiRequest } from './client';
import { normalizeEmail } from './normalizeEmail';
import { sessionPathSegment } from './pathSegment';
import type { AuthContext, AuthUser, LoginResult } from './types';

// Sign-in, registration and forgotten passwords: nobody is signed in yet.

export const sendCode = (email: string, type: 'REGISTER') =>
  apiRequest('/auth/send-code', { method: 'POST', body: { email: normalizeEmail(email), type } });

/**
 * The address is normalised, but the password goes out exactly as typed, here and at sign-in, so
 * the two match.
 */
export const register = (email: string, verificationCode: string, password: string) =>
  apiRequest('/auth/register', {
    method: 'POST',
    body: { email: normalizeEmail(email), verificationCode, password },
  });

/** `accountId` names the saved account that must be reached. */
export const unifiedLogin = (email: string, password: string, accountId?: string) =>
  apiRequest<LoginResult>('/auth/login/unified', {
    method: 'POST',
    body: { email: normalizeEmail(email), password, accountId: accountId || undefined },
  });

/**
 * Takes just the environment of a caller, as the refresh token in the body says whose session it
 * is. The answer may come without `user`, so a caller can't rely on getting one.
 */
export const refreshAccessToken = (
  refreshToken: string,
  { environment }: Pick<Caller, 'environment'> = {},
) =>
  apiRequest<{ accessToken: string; user?: AuthUser }>('/auth/refresh', {
    method: 'POST',
    body: { refreshToken },
    environment,
  });

/**
 * Checks the code before a new password is asked for. The code is needed once more in
 * `resetPasswordUnified`, so it must be kept.
 */
export const verifyResetCode = (email: string, verificationCode: string) =>
  apiRequest('/auth/verify-reset-code', {
    method: 'POST',
    body: { email: normalizeEmail(email), verificationCode },
  });

export const sendResetCodeUnified = (email: string) =>
  apiRequest('/auth/reset-code/unified', {
    method: 'POST',
    body: { email: normalizeEmail(email) },
  });

/**
 * The last step of a reset; it sends address and code again, as no token links it to the steps
 * before. Spaces around the code are cut off, but those in the password stay, since they may be
 * part of it.
 */
export const resetPasswordUnified = (
  email: string,
  verificationCode: string,
  newPassword: string,
) =>
  apiRequest('/auth/reset-password/unified', {
    method: 'POST',
    body: {
      email: normalizeEmail(email),
      verificationCode: verificationCode.trim(),
      newPassword,
    },
  });

// Who is signed in, and for which wallets.

export type WhoAmI = {
  role: string;
  userId: string;
  walletAddress: string;
  contexts: AuthContext[];
};

/**
 * Answers with one role and wallet and the full list of contexts, whereas the two requests below
 * bring contexts without the user's id.
 */
export const whoami = (caller?: Caller) =>
  apiRequest<WhoAmI>('/auth/whoami', callerOptions(caller));

export const getAuthContexts = (caller?: Caller) =>
  apiRequest<{ contexts: AuthContext[]; defaultContextId: string }>(
    '/auth/contexts',
    callerOptions(caller),
  );

export const getWalletAccounts = (caller?: Caller) =>
  apiRequest<{ contexts: AuthContext[] }>('/auth/wallets', callerOptions(caller));

// Password and login e-mail.

export const changePassword = (oldPassword: string, newPassword: string, caller?: Caller) =>
  apiRequest('/auth/change-password', {
    method: 'POST',
    body: { oldPassword, newPassword },
    ...callerOptions(caller),
  });

/** For an account that has no password yet. */
export const setPassword = (newPassword: string, caller?: Caller) =>
  apiRequest('/auth/set-password', {
    method: 'POST',
    body: { newPassword },
    ...callerOptions(caller),
  });

/**
 * First of the steps to a new login e-mail: get a code at the old address, verify it, ask for a
 * code at the new one, confirm. The body is an empty object, as there is nothing to say yet.
 */
export const requestChangeEmailOldCode = (caller?: Caller) =>
  apiRequest('/auth/change-email/old-code', { method: 'POST', body: {}, ...callerOptions(caller) });

/**
 * Returns no typed data, so there is no token to carry on with; the next step sends the old code
 * again.
 */
export const verifyChangeEmailOldCode = (oldCode: string, caller?: Caller) =>
  apiRequest('/auth/change-email/verify-old-code', {
    method: 'POST',
    body: { oldCode },
    ...callerOptions(caller),
  });

/**
 * From here on the token stands for the change: resending and confirming take it in place of the
 * address and the old code.
 */
export const requestChangeEmailNewCode = (oldCode: string, newEmail: string, caller?: Caller) =>
  apiRequest<{ changeEmailToken: string }>('/auth/change-email/new-code', {
    method: 'POST',
    body: { oldCode, newEmail: normalizeEmail(newEmail) },
    ...callerOptions(caller),
  });

/** The answer's token replaces the one sent. */
export const resendChangeEmailNewCode = (changeEmailToken: string, caller?: Caller) =>
  apiRequest<{ changeEmailToken: string }>('/auth/change-email/resend-new-code', {
    method: 'POST',
    body: { changeEmailToken },
    ...callerOptions(caller),
  });

/**
 * After a resend this needs the token from that answer, not the first one. The address in the
 * answer is the server's own wording of it.
 */
export const confirmChangeEmail = (changeEmailToken: string, newCode: string, caller?: Caller) =>
  apiRequest<{ email: string }>('/auth/change-email/confirm', {
    method: 'POST',
    body: { changeEmailToken, newCode },
    ...callerOptions(caller),
  });

// Approvals of what somebody started on the merchant web console. The scanned code holds the secret.

export type WebLoginSession = {
  origin: string;
  deviceName: string;
  ipHint: string;
  contexts: Pick<AuthContext, 'contextId' | 'label' | 'walletLabel' | 'staffRole'>[];
};

/**
 * `step` is limited to three words, so a mistyped step fails at compile time.
 */
const webLogin = (sessionId: string, step: 'scan' | 'approve' | 'reject') =>
  `/auth/web-login/sessions/${sessionPathSegment(sessionId)}/${step}`;

/**
 * Declared `async` so that an error thrown while the path is built arrives as a rejection, like
 * any failed request.
 */
export const scanWebLoginSession = async (sessionId: string, scanSecret: string) =>
  apiRequest<WebLoginSession>(webLogin(sessionId, 'scan'), {
    method: 'POST',
    body: { scanSecret },
  });

/**
 * The context chosen for the login goes along with the secret; a rejection needs the secret alone.
 */
export const approveWebLoginSession = async (
  sessionId: string,
  scanSecret: string,
  contextId: string,
) =>
  apiRequest(webLogin(sessionId, 'approve'), {
    method: 'POST',
    body: { scanSecret, contextId },
  });

export const rejectWebLoginSession = async (sessionId: string, scanSecret: string) =>
  apiRequest(webLogin(sessionId, 'reject'), { method: 'POST', body: { scanSecret } });

/**
 * The details of an account change that waits for a decision. `action` says which change it is,
 * and `summary` holds whatever details came with it.
 */
export type AccountActionSession = {
  status: string;
  contextId: string;
  action:
    | 'SET_PASSWORD'
    | 'UNBIND_WALLET'
    | 'TRANSFER_WALLET_BINDING'
    | 'CHANGE_EMAIL'
    | 'CHANGE_PHONE'
    | 'CHANGE_PASSWORD';
  merchantName: string;
  ipHint: string;
  /**
   * No field is bound to an action by the type, so the code that shows them must check for each.
   */
  summary: {
    originalAccount?: string;
    replacementAccount?: string;
    replacementWallet?: string;
    accountEmail?: string;
    newEmail?: string;
    newPhone?: string;
  };
};

/**
 * The same three steps as for a web login, under a path of their own.
 */
const accountAction = (sessionId: string, step: 'scan' | 'approve' | 'reject') =>
  `/auth/account-action/sessions/${sessionPathSegment(sessionId)}/${step}`;

/**
 * The caller's options are spread last, so a key of the same name in them would replace the one
 * written here.
 */
export const scanAccountActionSession = async (
  sessionId: string,
  scanSecret: string,
  caller?: Caller,
) =>
  apiRequest<AccountActionSession>(accountAction(sessionId, 'scan'), {
    method: 'POST',
    // The versions of these two steps that this app knows.
    body: { scanSecret, bindingApprovalVersion: 1, passwordSetupVersion: 1 },
    ...callerOptions(caller),
  });

/**
 * The answer brings a status, which is typed as any string; a fulfilled promise by itself doesn't
 * tell which one.
 */
export const approveAccountActionSession = async (
  sessionId: string,
  scanSecret: string,
  contextId: string,
  caller?: Caller,
) =>
  apiRequest<{ status: string }>(accountAction(sessionId, 'approve'), {
    method: 'POST',
    body: { scanSecret, contextId },
    ...callerOptions(caller),
  });

/**
 * Needs no context, as turning a change down is not done for a particular wallet.
 */
export const rejectAccountActionSession = async (
  sessionId: string,
  scanSecret: string,
  caller?: Caller,
) =>
  apiRequest(accountAction(sessionId, 'reject'), {
    method: 'POST',
    body: { scanSecret },
    ...callerOptions(caller),
  });
