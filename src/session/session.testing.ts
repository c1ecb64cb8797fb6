// A whole session over storage and an app server in memory: for tests, and for `bench`.
import { createEnvironmentStorage } from '@/environment/createEnvironmentStorage';
import { createServerEnvironment } from '@/environment/createServerEnvironment';
import { createApiClient } from '@/services/api/createApiClient';
import { normalizeEmail } from '@/services/api/normalizeEmail';
import type { AuthContext, AuthUser } from '@/services/api/types';

import { createAccountScreens } from './createAccountScreens';
import { createRunsOf } from './createRuns';
import { createSessionCore } from './createSessionCore';
import { createSessionStore, type SessionServer } from './createSessionStore';

/** Called before every answer of storage and server: the place to wait, or to throw. */
export type Pause = (work: { kind: 'storage' | 'request'; name: string }) => Promise<void>;

/** Lets a test hold single waits, or break them, by the name of their work. */
export function createWaits() {
  // Work waits for the promise under its name; a name without one goes on at once. Names are
  // exact, such as 'get auth.production.authUser' or '/auth/refresh'.
  const held = new Map<string, Promise<void>>();
  const broken = new Set<string>();
  return {
    pause: (async ({ name }) => {
      // Broken comes before held, so work whose name is both fails at once; work that already
      // waits isn't touched by a later `break`.
      if (broken.has(name)) throw new Error(`${name} failed`);
      await held.get(name);
    }) satisfies Pause,
    /** Gives the function that lets the work go on. */
    hold(name: string) {
      const { promise, resolve } = Promise.withResolvers<void>();
      held.set(name, promise);
      return () => {
        // Deleting keeps later work of this name from waiting, and resolving frees what already
        // waits.
        held.delete(name);
        resolve();
      };
    },
    break: (name: string) => void broken.add(name),
    repair: () => broken.clear(),
  };
}

/**
 * Works on the very map it is given: a second store over the same `items` finds what the first one
 * has written, which is how a test restarts the app.
 */
function createMemoryStore(pause: Pause, items = new Map<string, string>()) {
  const run = async <T>(name: string, access: () => T) => {
    // Pausing comes before the access. A write that is held or broken here leaves the map as it
    // was, and a held read returns what is stored when it goes on.
    await pause({ kind: 'storage', name });
    return access();
  };
  return {
    items,
    getItem: (key: string) => run(`get ${key}`, () => items.get(key) ?? null),
    setItem: (key: string, value: string) => run(`set ${key}`, () => void items.set(key, value)),
    removeItem: (key: string) => run(`remove ${key}`, () => void items.delete(key)),
    getAllKeys: () => run('keys', () => [...items.keys()]),
    removeItems: (keys: readonly string[]) =>
      run('remove many', () => keys.forEach((key) => items.delete(key))),
  };
}

type TestAccount = { user: AuthUser; contexts: AuthContext[]; defaultContextId: string };

export function testAccount(name: string): TestAccount {
  const walletAddress = `0xWALLET-${name}`;
  const personal = { contextId: 'personal', type: 'PERSONAL', walletAddress, label: name } as const;
  const email = `${name}@tavrin.example`;
  return {
    user: { id: `id-${name}`, publicId: name, walletAddress, email, hasPassword: true },
    contexts: [personal],
    defaultContextId: 'personal',
  };
}

/** Knows every account by name. Its tokens read "ada/access/1"; every answer names its account. */
function createTestServer(pause: Pause, tokensIssued: number) {
  const deadTokens = new Set<string>();
  const requests: { method: string; path: string; token: string; body?: string }[] = [];
  let issued = tokensIssued;

  // Both kinds share one counter, so a first sign-in as ada yields 'ada/access/1' and
  // 'ada/refresh/2', and no token comes twice from one server.
  const issue = (name: string, kind: 'access' | 'refresh') => `${name}/${kind}/${++issued}`;
  // A revoked or missing token gives '', which `answer` turns into a refusal. Nothing else is
  // checked: 'ada/access/99' counts as ada's although it was never issued, so a restarted server
  // accepts the tokens of the one before.
  const accountOf = (token = '') => (deadTokens.has(token) ? '' : (token.split('/')[0] ?? ''));
  const signIn = (name: string) => ({
    role: 'user' as const,
    accessToken: issue(name, 'access'),
    refreshToken: issue(name, 'refresh'),
    ...testAccount(name),
  });

  function answer(path: string, token: string, body: Record<string, string>) {
    if (path === '/auth/login/unified') return signIn(body.email?.split('@')[0] ?? '');
    if (path === '/auth/refresh') {
      const name = accountOf(body.refreshToken);
      // Only the access token is replaced; the refresh token stays good for the next renewal until
      // it is revoked.
      return name ? { accessToken: issue(name, 'access'), user: testAccount(name).user } : 400;
    }
    const name = accountOf(token);
    if (!name) return 401;
    const { user, contexts, defaultContextId } = testAccount(name);
    const { id: userId, walletAddress } = user;
    return { account: name, role: 'user', userId, walletAddress, contexts, defaultContextId };
  }

  return {
    requests,
    signIn,
    revoke: (token: string) => void deadTokens.add(token),

    fetch: (async (url: string, { method = 'GET', headers = {}, body }: RequestInit) => {
      const path = url.replace(/^.*\/api\/v1/, '');
      const { Authorization = '' } = headers as Record<string, string>;
      const token = Authorization.replace('Bearer ', '');
      requests.push({ method, path, token, body: body as string | undefined });
      // The server decides on arrival and the wait follows. A token revoked while the answer is
      // held doesn't change that answer, and a renewal that breaks has still issued its token.
      const data = answer(path, token, JSON.parse((body as string | undefined) ?? '{}'));
      await pause({ kind: 'request', name: path });
      const isRefusal = typeof data === 'number';
      const envelope = isRefusal
        ? { code: data, message: '', data: null }
        : { code: 0, message: 'ok', data };
      return {
        ok: !isRefusal,
        status: isRefusal ? data : 200,
        text: async () => {
          // A second wait, so that an answer can be held or broken between its status and its
          // body.
          await pause({ kind: 'request', name: `body of ${path}` });
          return JSON.stringify(envelope);
        },
      };
    }) as unknown as typeof fetch,
  };
}

export function createTestSession({
  pause = () => Promise.resolve(),
  stored = {},
  tokensIssued = 0,
  now,
}: {
  now?: () => number;
  pause?: Pause;
  /** What an earlier run of the app left behind. */
  stored?: { secrets?: Map<string, string>; records?: Map<string, string> };
  /**
   * Where the token counter starts. With 100 the first token ends in 101, so a restarted session's
   * tokens differ from the stored ones of a run that issued fewer.
   */
  tokensIssued?: number;
} = {}) {
  const secureStore = createMemoryStore(pause, stored.secrets);
  const plainStore = createMemoryStore(pause, stored.records);
  const environment = createServerEnvironment({
    settings: { productionApiHost: 'api.example', stagingApiHost: 'staging.example' },
    secureStore,
  });
  const { environmentSecureStore, environmentAsyncStorage } = createEnvironmentStorage({
    secureStore,
    plainStore,
    environment,
  });
  const accountScreens = createAccountScreens();
  // The order is fixed by what each part needs: the client takes the core as its session, the
  // endpoints call the client, and the store joins core and endpoints.
  const core = createSessionCore({
    storage: { secrets: environmentSecureStore, records: environmentAsyncStorage },
    environment,
    accountScreens,
    now,
  });
  const server = createTestServer(pause, tokensIssued);
  const { apiRequest } = createApiClient({
    fetch: server.fetch,
    environment,
    accountScreens,
    session: core,
    t: (key: string) => key,
  });
  const post = (body: object) => ({ method: 'POST' as const, body });
  const endpoints: SessionServer = {
    whoami: (caller) => apiRequest('/auth/whoami', caller),
    getAuthContexts: (caller) => apiRequest('/auth/contexts', caller),
    refreshAccessToken: (refreshToken, { environment: startedOn } = {}) =>
      apiRequest('/auth/refresh', { ...post({ refreshToken }), environment: startedOn }),
    unifiedLogin: (email, password) =>
      apiRequest('/auth/login/unified', post({ email: normalizeEmail(email), password })),
  };
  const { authStore, registerSessionCleanup } = createSessionStore(core, endpoints);

  return {
    ...core.writes,
    ...createRunsOf({ authStore, session: core.writes, accountScreens, environment }),
    authStore,
    registerSessionCleanup,
    registerLogoutHook: core.registerLogoutHook,
    accountScreens,
    environment,
    apiRequest,
    server,
    secrets: secureStore.items,
    records: plainStore.items,
    // Looks straight into the map, past the waits, so it works while reads are held; undefined
    // means nothing is stored.
    secret: (key: string) => secureStore.items.get(`auth.production.${key}`),
    record: (key: string) => plainStore.items.get(`auth.production.${key}`),
    // The tokens come from a direct call of the server, not a request, so no wait on
    // '/auth/login/unified' stops this.
    signInAs: (name: string) => authStore.loginWithContexts(server.signIn(name)),
  };
}
