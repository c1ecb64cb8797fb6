/*
 * Requests for approving on the phone what was started elsewhere: a web login, or a change to an
 * account. Both run alike: a scan tells what is being asked for, then an approval or a rejection
 * ends it. All the steps send the session's id in the path and the scanned secret in the body, so
 * a caller has to keep both until the end.
 */
import { type Caller, callerOptions } from './caller';
import { apiRequest } from './client';
import { sessionPathSegment } from './pathSegment';
import type { AuthContext } from './types';

/**
 * What the scan tells about the login. An approval must name one `contextId`, and `contexts`
 * carries such ids with their labels.
 */
export type WebLoginSession = {
  origin: string;
  deviceName: string;
  ipHint: string;
  contexts: Pick<AuthContext, 'contextId' | 'label' | 'walletLabel' | 'staffRole'>[];
};

/**
 * One place for the path of all three steps; the id passes through `sessionPathSegment` before it
 * becomes part of it.
 */
const webLogin = (sessionId: string, step: 'scan' | 'approve' | 'reject') =>
  `/auth/web-login/sessions/${sessionPathSegment(sessionId)}/${step}`;

/**
 * `async` matters although nothing is awaited: if building the path throws, the caller gets a
 * rejected promise instead of an exception.
 */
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

/**
 * `action` is a closed list, but `status` is any string, so a comparison with it gets no help from
 * the type checker.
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
   * Every field is optional; a view has to cope with each one missing.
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

const accountAction = (sessionId: string, step: 'scan' | 'approve' | 'reject') =>
  `/auth/account-action/sessions/${sessionPathSegment(sessionId)}/${step}`;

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
 * Unlike the scan, this names the context in which the approval is given.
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
