import { useLoaded } from '@/loading/useLoaded';
import { useReloads } from '@/loading/useReloads';
import { failureKey } from '@/services/api/apiError';

import { providerTiles } from './providerTiles';
import { socialProviders } from '.';

const RETRY_MS = 15_000;

/** The providers on offer, kept fresh; the last good ones stay while the server is away. */
export function useProviderTiles() {
  const offer = useLoaded(() => socialProviders(), [], { isPublic: true });
  const answer = offer.phase === 'ready' ? offer.data : undefined;
  const refreshError = offer.phase === 'ready' ? offer.refreshError : undefined;
  const error = offer.phase === 'failed' ? offer.error : (refreshError ?? answer?.error);
  useReloads(offer.reload, { onForeground: true, everyMs: error ? RETRY_MS : undefined });

  const isRetrying = offer.phase === 'ready' && offer.isRefreshing;
  return {
    tiles: answer ? providerTiles(answer.data) : [],
    /** Why nobody knows what is on offer now. */
    fault: error && !isRetrying ? failureKey(error, 'common.pleaseTryLater') : undefined,
    /** Nobody knows yet whether there are any. */
    isPending: offer.phase === 'loading',
    retry: offer.refresh,
  };
}
