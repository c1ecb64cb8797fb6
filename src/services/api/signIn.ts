/*
 * Covers the way into an account: a code by e-mail, registration, login, a new access token and a
 * password reset in steps. Addresses are normalised before they are sent, so that the same person
 * is found however the address was typed. The last functions ask who a caller is and which
 * contexts and wallets belong to that caller.
 */
import { type Caller, callerOptions } from './caller';
import { apiRequest } from './client';
import { normalizeEmail } from './normalizeEmail';
import type { AuthContext, AuthUser, LoginResult } from './types';

// Sign-in, registration and forgotten passwords: nobody is signed in yet.

export const sendCode = (email: string, type: 'REGISTER') =>
  apiRequest('/auth/send-code', { method: 'POST', body: { email: normalizeEmail(email), type } });

/**
 * Code and password go out exactly as typed; a space in either is kept.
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
 * Takes only the environment from a caller, since the refresh token in the body is what identifies
 * the person. The user may be missing from the answer.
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
 * Sends the code untrimmed, whereas the reset below trims it.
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
 * The last step of a reset. A code typed as " 1 " is sent as "1", but spaces in the new password
 * are kept, because they may be meant.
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
 * With no caller given, callerOptions decides what goes along.
 */
export const whoami = (caller?: Caller) =>
  apiRequest<WhoAmI>('/auth/whoami', callerOptions(caller));

/**
 * Besides the contexts it names the default one by id, which the wallet list below does not.
 */
export const getAuthContexts = (caller?: Caller) =>
  apiRequest<{ contexts: AuthContext[]; defaultContextId: string }>(
    '/auth/contexts',
    callerOptions(caller),
  );

export const getWalletAccounts = (caller?: Caller) =>
  apiRequest<{ contexts: AuthContext[] }>('/auth/wallets', callerOptions(caller));
