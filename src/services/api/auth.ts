import type { ServerEnvironmentSnapshot } from '@/environment';

import { apiRequest, sessionPathSegment } from './client';
import { normalizeEmail } from './normalizeEmail';
import type { AuthContext, AuthUser, LoginResult } from './types';

// Sign-in, registration and forgotten passwords: nobody is signed in yet.

export const sendCode = (email: string, type: 'REGISTER') =>
  apiRequest('/auth/send-code', { method: 'POST', body: { email: normalizeEmail(email), type } });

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

export const refreshAccessToken = (refreshToken: string, environment?: ServerEnvironmentSnapshot) =>
  apiRequest<{ accessToken: string; user?: AuthUser }>('/auth/refresh', {
    method: 'POST',
    body: { refreshToken },
    environment,
  });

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

export const whoami = (token?: string) => apiRequest<WhoAmI>('/auth/whoami', { token });

export const getAuthContexts = (token?: string, environment?: ServerEnvironmentSnapshot) =>
  apiRequest<{ contexts: AuthContext[]; defaultContextId: string }>('/auth/contexts', {
    token,
    environment,
  });

export const getWalletAccounts = (token?: string, environment?: ServerEnvironmentSnapshot) =>
  apiRequest<{ contexts: AuthContext[] }>('/auth/wallets', { token, environment });

// Password and login e-mail.

export const changePassword = (oldPassword: string, newPassword: string, token?: string) =>
  apiRequest('/auth/change-password', {
    method: 'POST',
    body: { oldPassword, newPassword },
    token,
  });

/** For an account that has no password yet. */
export const setPassword = (newPassword: string, token?: string) =>
  apiRequest('/auth/set-password', { method: 'POST', body: { newPassword }, token });

export const requestChangeEmailOldCode = (token?: string) =>
  apiRequest('/auth/change-email/old-code', { method: 'POST', body: {}, token });

export const verifyChangeEmailOldCode = (oldCode: string, token?: string) =>
  apiRequest('/auth/change-email/verify-old-code', { method: 'POST', body: { oldCode }, token });

export const requestChangeEmailNewCode = (oldCode: string, newEmail: string, token?: string) =>
  apiRequest<{ changeEmailToken: string }>('/auth/change-email/new-code', {
    method: 'POST',
    body: { oldCode, newEmail: normalizeEmail(newEmail) },
    token,
  });

/** The answer's token replaces the one sent. */
export const resendChangeEmailNewCode = (changeEmailToken: string, token?: string) =>
  apiRequest<{ changeEmailToken: string }>('/auth/change-email/resend-new-code', {
    method: 'POST',
    body: { changeEmailToken },
    token,
  });

export const confirmChangeEmail = (changeEmailToken: string, newCode: string, token?: string) =>
  apiRequest<{ email: string }>('/auth/change-email/confirm', {
    method: 'POST',
    body: { changeEmailToken, newCode },
    token,
  });

// Approvals of what somebody started on the merchant web console. The scanned code holds the secret.

export type WebLoginSession = {
  origin: string;
  deviceName: string;
  ipHint: string;
  contexts: Pick<AuthContext, 'contextId' | 'label' | 'walletLabel' | 'staffRole'>[];
};

const webLogin = (sessionId: string, step: 'scan' | 'approve' | 'reject') =>
  `/auth/web-login/sessions/${sessionPathSegment(sessionId)}/${step}`;

export const scanWebLoginSession = async (sessionId: string, scanSecret: string) =>
  apiRequest<WebLoginSession>(webLogin(sessionId, 'scan'), {
    method: 'POST',
    body: { scanSecret },
  });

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
  summary: {
    originalAccount?: string;
    replacementAccount?: string;
    replacementWallet?: string;
    accountEmail?: string;
    newEmail?: string;
    newPhone?: string;
  };
};

const accountAction = (sessionId: string, step: 'scan' | 'approve' | 'reject') =>
  `/auth/account-action/sessions/${sessionPathSegment(sessionId)}/${step}`;

export const scanAccountActionSession = async (
  sessionId: string,
  scanSecret: string,
  token?: string,
) =>
  apiRequest<AccountActionSession>(accountAction(sessionId, 'scan'), {
    method: 'POST',
    // The versions of these two steps that this app knows.
    body: { scanSecret, bindingApprovalVersion: 1, passwordSetupVersion: 1 },
    token,
  });

export const approveAccountActionSession = async (
  sessionId: string,
  scanSecret: string,
  contextId: string,
  token?: string,
) =>
  apiRequest<{ status: string }>(accountAction(sessionId, 'approve'), {
    method: 'POST',
    body: { scanSecret, contextId },
    token,
  });

export const rejectAccountActionSession = async (
  sessionId: string,
  scanSecret: string,
  token?: string,
) =>
  apiRequest(accountAction(sessionId, 'reject'), { method: 'POST', body: { scanSecret }, token });
