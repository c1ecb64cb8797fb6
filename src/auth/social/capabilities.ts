/*
 * Asks the server which sign-in providers it offers and falls back to its last well-formed answer
 * when the request fails. An accepted answer is returned as it came, and a trimmed, time-stamped
 * copy goes to the plain store under a key that holds the server's base URL. On failure that copy
 * is read back, checked for age and shape, and handed out together with the error that made it
 * necessary. Both paths give up when the server environment changes during a wait.
 */
import type { ServerEnvironment } from '@/environment';
import type { PlainStore } from '@/platform/plainStore/types';
import { accepted } from '@/services/api/accepted';
import type { ApiRequest } from '@/services/api/createApiClient';

export const SOCIAL_PROVIDERS = ['google', 'facebook', 'apple'] as const;
export type SocialProvider = (typeof SOCIAL_PROVIDERS)[number];

export type SocialProviderCapabilities = {
  providers: SocialProvider[];
  nativeProviders?: SocialProvider[];
  nativeIosProviders?: SocialProvider[];
};

type SocialCapabilitiesAnswer = {
  data: SocialProviderCapabilities;
  /** The server gave no answer now, for the reason in `error`, and this is what it said last. */
  cached?: true;
  error?: unknown;
};

const CACHE_MS = 86_400_000;

const isProviderList = (value: unknown) =>
  Array.isArray(value) && value.every((name) => SOCIAL_PROVIDERS.includes(name));

/**
 * Takes parsed JSON of any shape: null and undefined fail on the missing `providers`. The two
 * native lists may be absent, but one unknown name in any list fails the whole, so ['apple',
 * 'other'] is refused.
 */
function areCapabilities(data: unknown): data is SocialProviderCapabilities {
  const lists = data as SocialProviderCapabilities | null | undefined;
  return (
    isProviderList(lists?.providers) &&
    [lists?.nativeProviders, lists?.nativeIosProviders].every(
      (list) => list === undefined || isProviderList(list),
    )
  );
}

type Dependencies = {
  apiRequest: ApiRequest;
  environment: ServerEnvironment;
  plainStore: PlainStore;
  now?: () => number;
};

export function createSocialCapabilities(dependencies: Dependencies) {
  const { apiRequest, environment, plainStore, now = Date.now } = dependencies;

  async function readCache(key: string): Promise<SocialProviderCapabilities | undefined> {
    try {
      // A missing record ends as {}, which makes `age` NaN, fails both comparisons and yields
      // undefined.
      const { at, data } = JSON.parse((await plainStore.getItem(key)) ?? 'null') ?? {};
      const age = now() - at;
      // A negative age means that the clock was set back since the write. A record written at
      // 1,000 serves up to 86,400,999 and is stale at 86,401,000.
      return age >= 0 && age < CACHE_MS && areCapabilities(data) ? data : undefined;
    } catch {
      return undefined; // an unreadable record is as good as none
    }
  }

  /** The providers that the server offers; its last answer serves for a day when it is away. */
  return async function socialProviders(): Promise<SocialCapabilitiesAnswer> {
    const server = environment.getServerEnvironmentSnapshot();
    const key = `tavrin_social_capabilities:${server.baseUrl}`;
    const checkServer = () => {
      if (!environment.isCurrentServerEnvironment(server)) throw new Error('ENVIRONMENT_CHANGED');
    };
    try {
      const data = await accepted(
        apiRequest<SocialProviderCapabilities>('/auth/social/capabilities', {
          environment: server,
        }),
      );
      checkServer();
      // A malformed answer is still returned below, but it must not replace the last good record.
      if (areCapabilities(data)) {
        const { providers, nativeProviders, nativeIosProviders } = data;
        const record = { at: now(), data: { providers, nativeProviders, nativeIosProviders } };
        await plainStore.setItem(key, JSON.stringify(record)).catch(() => {
          // Without a cache the next failure shows as one.
        });
        checkServer();
      }
      return { data };
    } catch (error) {
      // Runs first so that a switch of server ends in ENVIRONMENT_CHANGED instead of the old
      // server's cached answer.
      checkServer();
      const data = await readCache(key);
      checkServer();
      if (!data) throw error;
      return { data, cached: true, error };
    }
  };
}
