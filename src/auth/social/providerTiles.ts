import {
  SOCIAL_PROVIDERS,
  type SocialCapabilitiesAnswer,
  type SocialProvider,
} from './capabilities';

export const PROVIDER_NAMES: Record<SocialProvider, string> = {
  google: 'Google',
  facebook: 'Facebook',
  apple: 'Apple',
};

/** The providers to offer on this phone, in the server's order. */
export function providerTiles({ code, data }: SocialCapabilitiesAnswer): SocialProvider[] {
  const providers = code === 0 && Array.isArray(data?.providers) ? data.providers : [];
  const native = Array.isArray(data?.nativeProviders) ? data.nativeProviders : [];
  return providers.filter(
    (name) => SOCIAL_PROVIDERS.includes(name) && (name !== 'google' || native.includes('google')),
  );
}
