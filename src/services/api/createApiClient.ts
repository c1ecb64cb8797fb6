import type { ServerEnvironment, ServerEnvironmentSnapshot } from '@/environment';
import type { Translate } from '@/i18n';
import type { AccountScreens } from '@/session/createAccountScreens';
import type { Renewal } from '@/session/createTokenRenewal';
import type { AuthStore } from '@/session/types';

import { apiError } from './apiError';
import type { ApiEnvelope } from './types';

export type ApiRequestOptions = {
  method?: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';
  /** Fields without a value are left out, null stays null. */
  body?: unknown;
  /**
   * Not given: the request belongs to the screens of the signed-in account and fails once they show
   * another one. A text: sent as it is, "" for an anonymous request; the caller checks its own owner.
   * Should the server refuse it as too old, the request goes out again with its successor, and the answer
   * comes as if nothing had happened; but the owner is stale then, though the account is the same.
   * Null: the stored token, without that protection.
   */
  token?: string | null;
  /** The wallet to act for; the personal one when missing or "personal". */
  contextId?: string | null;
  paymentAuthorization?: string;
  timeout?: number;
  environment?: ServerEnvironmentSnapshot;
  baseUrl?: string;
};

export type ApiRequest = <T>(path: string, options?: ApiRequestOptions) => Promise<ApiEnvelope<T>>;

export type ApiClientDependencies = {
  fetch: typeof fetch;
  environment: ServerEnvironment;
  accountScreens: AccountScreens;
  session: Pick<AuthStore, 'getAccessToken' | 'clearAccessToken'> & {
    replaceToken(refused: string): Promise<Renewal>;
  };
  t: Translate;
};

const DEFAULT_TIMEOUT_MS = 15_000;

/** How long calls wait that end on the chain: transfers, payments, claims. */
export const CHAIN_TIMEOUT_MS = 120_000;

/** Paths that are asked without being signed in; a 401 there signs nobody out. */
const PUBLIC_AUTH_PATHS = new Set([
  '/auth/social/capabilities',
  '/auth/social/start',
  '/auth/social/exchange',
  '/auth/social/identity',
  '/auth/social/google/native/start',
  '/auth/social/google/native/complete',
  '/auth/social/apple/native/start',
  '/auth/social/apple/native/complete',
  '/auth/login',
  '/auth/login/unified',
  '/auth/staff/email-login',
  '/auth/send-code',
  '/auth/register',
  '/auth/verify-reset-code',
  '/auth/reset-password',
  '/auth/reset-code/unified',
  '/auth/reset-password/unified',
  '/auth/refresh',
]);

const isPublicAuthPath = (path: string) => PUBLIC_AUTH_PATHS.has(path.split('?', 1)[0] ?? '');

function headersOf(
  { contextId, paymentAuthorization }: ApiRequestOptions,
  token: string | null,
  isPublic: boolean,
) {
  const headers: Record<string, string> = { 'Content-Type': 'application/json' };
  if (token) headers.Authorization = `Bearer ${token}`;
  if (paymentAuthorization) headers['X-Payment-Authorization'] = paymentAuthorization;
  const actsForMerchant = contextId && contextId !== 'personal';
  if (token && !isPublic && actsForMerchant) headers['X-Tavrin-Context-Id'] = contextId;
  return headers;
}

function parsedOrNull(text: string): Partial<ApiEnvelope<unknown>> | null {
  try {
    return JSON.parse(text);
  } catch {
    return null; // a gateway's own error page, or a body that broke off
  }
}

/** An empty place in a list mustn't cost the records around it. Pages keep theirs: a short one ends its list. */
const withoutGaps = (answer: Partial<ApiEnvelope<unknown>>) =>
  Array.isArray(answer.data)
    ? { ...answer, data: answer.data.filter((item) => item !== null) }
    : answer;

/**
 * The one road to the app server. A request goes out once, and a second time only after the server refused
 * its token: then nothing was done.
 */
export function createApiClient(dependencies: ApiClientDependencies) {
  const { environment, accountScreens, session, t } = dependencies;

  const apiRequest: ApiRequest = async <T>(path: string, options: ApiRequestOptions = {}) => {
    const server = options.environment ?? environment.getServerEnvironmentSnapshot();
    const baseUrl = options.environment?.baseUrl ?? options.baseUrl ?? environment.getApiBaseUrl();
    const isPublic = isPublicAuthPath(path);
    const isSessionBound = !isPublic && options.token === undefined;
    const screens = accountScreens.getSnapshot();

    const isSameServer = () => environment.isCurrentServerEnvironment(server);
    const isSameAccount = () => !isSessionBound || accountScreens.isCurrent(screens);
    const checkServer = () => {
      if (!isSameServer()) throw apiError('ENVIRONMENT_CHANGED', 'ENVIRONMENT_CHANGED');
    };
    const checkAccount = () => {
      if (isSameAccount()) return;
      throw apiError(t('profile.switchAccountReauthRequired'), 'SESSION_CHANGED');
    };

    /** The answer, or the HTTP status of a refusal with what was said about it. */
    async function send(token: string | null) {
      const abort = new AbortController();
      const timer = setTimeout(() => abort.abort(), options.timeout || DEFAULT_TIMEOUT_MS);
      /** Every platform words these failures differently, so it counts where they come from. */
      const fromNetwork = async <R>(answer: Promise<R>): Promise<R> => {
        try {
          return await answer;
        } catch (cause) {
          const text = abort.signal.aborted ? 'common.requestTimeout' : 'common.networkError';
          throw new Error(t(text), { cause });
        }
      };
      try {
        const response = await fromNetwork(
          dependencies.fetch(`${baseUrl}${path}`, {
            method: options.method ?? 'GET',
            headers: headersOf(options, token, isPublic),
            body: options.body === undefined ? undefined : JSON.stringify(options.body),
            signal: abort.signal,
          }),
        );
        checkAccount();
        const text = await fromNetwork(response.text());
        checkAccount();
        return { isAccepted: response.ok, status: response.status, answer: parsedOrNull(text) };
      } finally {
        clearTimeout(timer);
      }
    }

    /** The token to go on with after a 401. Without one, the request has failed for good. */
    async function replace(refused: string) {
      const renewal = await session.replaceToken(refused);
      checkAccount();
      checkServer();
      if (renewal.kind === 'renewed') return renewal.token;
      if (renewal.kind === 'refused' && isSessionBound) {
        await session.clearAccessToken(refused, () => isSameServer() && isSameAccount());
        checkAccount();
        checkServer();
      }
      if (renewal.kind === 'refused') return null;
      // What was to be read may be asked for again, as after any lost answer. What was to be done is refused.
      const isRead = (options.method ?? 'GET') === 'GET';
      throw apiError(t('common.networkError'), undefined, isRead ? undefined : 401);
    }

    const token = options.token ?? (isPublic ? null : await session.getAccessToken());
    checkServer();
    try {
      checkAccount();
      let { isAccepted, status, answer } = await send(token);
      const isTokenRefused = () => status === 401 && !isPublic;
      if (isTokenRefused()) {
        checkServer();
        const successor = token && (await replace(token));
        if (successor) {
          ({ isAccepted, status, answer } = await send(successor));
          if (isTokenRefused()) await replace(successor);
        }
      }
      if (isAccepted) {
        checkServer();
        if (answer) return withoutGaps(answer) as ApiEnvelope<T>;
        throw new Error(t('common.networkError')); // the phone passes half a body as if it were whole
      }
      const words = isTokenRefused() ? 'Session expired' : `API error: ${status}`;
      throw apiError(answer?.message || words, answer?.errorCode, status);
    } catch (error) {
      checkAccount(); // a changed account explains every other failure
      throw error;
    }
  };

  return { apiRequest };
}
