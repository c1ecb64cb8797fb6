import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect, useRef, useState } from 'react';

import { hasFailedToLoad } from '@/loading/hasFailedToLoad';
import { isValidWalletToken } from '@/tokens/isValidWalletToken';
import { useLoaded } from '@/loading/useLoaded';
import { foreground } from '@/platform/foreground';
import { accepted } from '@/services/api/accepted';
import { getConsumerAssets, getConsumerCardDetail } from '@/services/api/assets';
import { getLedgerUserFavorites } from '@/services/api/ledgerProfiles';
import type { ConsumerCard, EffectiveAsset } from '@/services/api/types';
import { authStore } from '@/session';

import { type AssetRow, loadFavoriteTokenRows } from './favoriteTokens';

const RELOADS = { onFocus: true, onForeground: true, everyMs: 15_000 };

const nothing: never[] = [];

/** What somebody holds and, some moments later, which of their favourite Tokens they could still get. */
export function useHomeAssets() {
  const cards = useFavoriteCards();
  const heldAddresses = useRef<ReadonlySet<string>>(new Set());
  const held = useLoaded(
    async () => {
      const assets = listedAssets(await accepted(getConsumerAssets()));
      heldAddresses.current = new Set(assets.keys());
      return [...assets.values()];
    },
    [],
    RELOADS,
  );

  const isHeldKnown = held.phase === 'ready';
  const favorites = useLoaded<AssetRow[]>(
    async (_, run) => {
      if (!isHeldKnown) return [];
      const user = await authStore.getAuthUser();
      if (!user) throw new Error('No user is stored.');
      return loadFavoriteTokenRows(
        { getLedgerUserFavorites, getConsumerCardDetail },
        { userId: user.id, heldAddresses: heldAddresses.current, cards, isCurrent: run.isCurrent },
      );
    },
    [isHeldKnown, cards],
    RELOADS,
  );

  const [reloadHeld, reloadFavorites] = [held.reload, favorites.reload];
  const reload = useCallback(async () => {
    await Promise.all([reloadHeld(), reloadFavorites()]);
  }, [reloadHeld, reloadFavorites]);
  const refresh = useCallback(() => {
    cards.clear();
    return reload();
  }, [cards, reload]);

  return {
    isLoading: held.phase === 'loading',
    areFavoritesLoading: favorites.phase === 'loading',
    hasFailed: [held, favorites].some(hasFailedToLoad),
    held: held.phase === 'ready' ? held.data : nothing,
    favorites: favorites.phase === 'ready' ? favorites.data : nothing,
    reload,
    /** Because somebody asked for it: the cards of the favourites, too. */
    refresh,
  };
}

/**
 * The cards of the favourites, which seldom change. While the wallet is looked at, only new ones are
 * asked for; whoever leaves it finds all of them read anew on return.
 */
function useFavoriteCards() {
  const [cards] = useState(() => new Map<string, ConsumerCard>());
  useFocusEffect(useCallback(() => () => cards.clear(), [cards]));
  useEffect(
    () => foreground.subscribe((isForeground) => void (isForeground || cards.clear())),
    [cards],
  );
  return cards;
}

/** By address, which the server may write in two ways. */
function listedAssets(assets: readonly EffectiveAsset[]) {
  const listed = new Map<string, EffectiveAsset>();
  for (const asset of assets.map(withoutSyncTime)) {
    const address = asset.token.contractAddress.toLowerCase();
    if (!listed.has(address) && isValidWalletToken(asset)) listed.set(address, asset);
  }
  return listed;
}

/** It moves with every answer, and would have all rows drawn again. */
const withoutSyncTime = ({ lastSyncedAt: _, ...asset }: EffectiveAsset): EffectiveAsset => asset;
