import { useSyncExternalStore } from 'react';

import { useLoaded } from '@/loading/useLoaded';

import type { CardCache } from './createCardCache';

export type ShownCard<Card> = {
  /** Undefined while nothing is known. */
  card: Card | 'gone' | undefined;
  hasFailed: boolean;
  retry: () => void;
};

/** A card of a message: at once if it is known already, else as soon as the server has answered. */
export function useCard<Card extends NonNullable<unknown>>(
  cache: CardCache<Card>,
  id: string,
): ShownCard<Card> {
  const card = useSyncExternalStore(cache.subscribe, () => cache.getKnown(id));
  const { phase, refresh } = useLoaded(() => cache.load(id), [cache, id]);
  return { card, hasFailed: phase === 'failed', retry: refresh };
}
