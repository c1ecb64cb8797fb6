/*
 * Holds the providers' display names and reduces the server's offer to known providers, with
 * Google only if `nativeProviders` lists it too.
 */
import {
  SOCIAL_PROVIDERS,
  type SocialProvider,
  type SocialProviderCapabilities,
} from './capabilities';

export const PROVIDER_NAMES: Record<SocialProvider, string> = {
  google: 'Google',
  facebook: 'Facebook',
  apple: 'Apple',
};

/** The providers to offer on this phone, in the server's order. */
export function providerTiles(offered: SocialProviderCapabilities | null): SocialProvider[] {
  // Malformed answers get this far too, so a list that is missing or of another type counts as
  // empty.
  const providers = Array.isArray(offered?.providers) ? offered.providers : [];
  const native = Array.isArray(offered?.nativeProviders) ? offered.nativeProviders : [];
  return providers.filter(
    (name) => SOCIAL_PROVIDERS.includes(name) && (name !== 'google' || native.includes('google')),
  );
}
