import type { ServerEnvironment } from '@/environment';
import type { PlainStore } from '@/platform/plainStore/types';
import type { ApiRequest } from '@/services/api/createApiClient';
import type { ApiEnvelope } from '@/services/api/types';

export const SOCIAL_PROVIDERS = ['google', 'facebook', 'apple'] as const;
export type SocialProvider = (typeof SOCIAL_PROVIDERS)[number];

export type SocialProviderCapabilities = {
  providers: SocialProvider[];
  nativeProviders?: SocialProvider[];
  nativeIosProviders?: SocialProvider[];
};

/** `cached`: the server could not be reached, and this is what it said last. */
export type SocialCapabilitiesAnswer = ApiEnvelope<SocialProviderCapabilities> & {
  cached?: true;
};

const CACHE_MS = 86_400_000;

const isProviderList = (value: unknown) =>
  Array.isArray(value) && value.every((name) => SOCIAL_PROVIDERS.includes(name));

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
      const { at, data } = JSON.parse((await plainStore.getItem(key)) ?? 'null') ?? {};
      const age = now() - at;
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
      const answer = await apiRequest<SocialProviderCapabilities>('/auth/social/capabilities', {
        environment: server,
      });
      checkServer();
      if (answer.code === 0 && areCapabilities(answer.data)) {
        const { providers, nativeProviders, nativeIosProviders } = answer.data;
        const record = { at: now(), data: { providers, nativeProviders, nativeIosProviders } };
        await plainStore.setItem(key, JSON.stringify(record)).catch(() => {
          // Without a cache the next failure shows as one.
        });
        checkServer();
      }
      return answer;
    } catch (error) {
      checkServer();
      const data = await readCache(key);
      checkServer();
      if (!data) throw error;
      return { code: 0, message: 'Cached provider availability', data, cached: true };
    }
  };
}
