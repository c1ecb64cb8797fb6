import type { ServerEnvironment, ServerEnvironmentSnapshot } from '@/environment';
import type { Translate } from '@/i18n';
import type { AccountScreens } from '@/session/createAccountScreens';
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
  session: Pick<AuthStore, 'getAccessToken' | 'clearAccessToken'>;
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

/** The one road to the app server. Sends once, never retries, keeps nothing. */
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

    const token = options.token ?? (isPublic ? null : await session.getAccessToken());
    checkServer();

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
      checkAccount();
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
      const answer = parsedOrNull(text);
      if (response.ok) {
        checkServer();
        if (answer) return answer as ApiEnvelope<T>;
        throw new Error(t('common.networkError')); // the phone passes half a body as if it were whole
      }

      const { status } = response;
      if (status !== 401 || isPublic) {
        throw apiError(answer?.message || `API error: ${status}`, answer?.errorCode, status);
      }
      checkServer();
      if (isSessionBound && token) {
        await session.clearAccessToken(token, () => isSameServer() && isSameAccount());
        checkAccount();
      }
      checkServer();
      throw apiError(answer?.message || 'Session expired', answer?.errorCode, status);
    } catch (error) {
      checkAccount(); // a changed account explains every other failure
      throw error;
    } finally {
      clearTimeout(timer);
    }
  };

  return { apiRequest };
}
