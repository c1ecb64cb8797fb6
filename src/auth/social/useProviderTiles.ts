import { hasFailedToLoad } from '@/loading/hasFailedToLoad';
import { useLoaded } from '@/loading/useLoaded';
import { useReloads } from '@/loading/useReloads';

import { providerTiles } from './providerTiles';
import { socialProviders } from '.';

const RETRY_MS = 15_000;

/** The providers on offer, kept fresh; the last good ones stay while the server is away. */
export function useProviderTiles() {
  const offer = useLoaded(() => socialProviders(), [], { isPublic: true });
  const answer = offer.phase === 'ready' ? offer.data : undefined;
  const isAway = hasFailedToLoad(offer) || answer?.cached === true;
  useReloads(offer.reload, { onForeground: true, everyMs: isAway ? RETRY_MS : undefined });

  const isRetrying = offer.phase === 'ready' && offer.isRefreshing;
  return {
    tiles: answer ? providerTiles(answer.data) : [],
    isUnavailable: isAway && !isRetrying,
    /** Nobody knows yet whether there are any. */
    isPending: offer.phase === 'loading',
    retry: offer.refresh,
  };
}
