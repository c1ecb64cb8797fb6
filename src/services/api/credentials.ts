/*
 * Builds the requests that set or change a password and those that move an account to another
 * e-mail address. The address change hands values from step to step: the code from the old address
 * is needed to ask for the new one, and that answer brings the changeEmailToken for resending and
 * confirming.
 */
import { type Caller, callerOptions } from './caller';
import { apiRequest } from './client';
import { normalizeEmail } from './normalizeEmail';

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

export const requestChangeEmailOldCode = (caller?: Caller) =>
  apiRequest('/auth/change-email/old-code', { method: 'POST', body: {}, ...callerOptions(caller) });

export const verifyChangeEmailOldCode = (oldCode: string, caller?: Caller) =>
  apiRequest('/auth/change-email/verify-old-code', {
    method: 'POST',
    body: { oldCode },
    ...callerOptions(caller),
  });

/**
 * The old code goes along again here, even after it has been verified. The new address is
 * normalized before it is sent.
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
 * After a resend this needs the token from the latest answer, not the first one.
 */
export const confirmChangeEmail = (changeEmailToken: string, newCode: string, caller?: Caller) =>
  apiRequest<{ email: string }>('/auth/change-email/confirm', {
    method: 'POST',
    body: { changeEmailToken, newCode },
    ...callerOptions(caller),
  });
