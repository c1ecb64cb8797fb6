/*
 * Turns a merchant id and a fixed token into the cards that can pay and the one selected.
 * loadCards fetches the assets and lists them. The selection is worked out anew on each render
 * from the loaded cards, the fixed token and the address stored by `choose`.
 */
import { useState } from 'react';

import { useLoaded } from '@/loading/useLoaded';
import { accepted } from '@/services/api/accepted';
import { getConsumerAssets } from '@/services/api/assets';
import type { Address } from '@/services/api/types';

import { listMerchantCards, type MerchantCards, selectCard } from './merchantCards';

const noCards: MerchantCards = { cards: [], availability: 'NO_CARDS' };

async function loadCards(
  merchantId: string | undefined,
  fixedToken: Address,
): Promise<MerchantCards> {
  if (merchantId === undefined) return noCards;
  try {
    const assets = await accepted(getConsumerAssets(merchantId));
    return listMerchantCards(assets, merchantId, fixedToken);
  } catch (error) {
    console.error('Failed to load send confirm cards:', error);
    // Rethrown so that the failure reaches useLoaded instead of passing for a finished load.
    throw error;
  }
}

/** The cards that can pay a merchant, and the one that does. */
export function useMerchantCards(merchantId: string | undefined, fixedToken: Address) {
  const [chosen, choose] = useState<Address>('');
  const held = useLoaded(() => loadCards(merchantId, fixedToken), [merchantId, fixedToken]);
  // While loading or after a failure the list is empty and availability reads NO_CARDS, so look at
  // `phase` first.
  const { cards, availability } = held.phase === 'ready' ? held.data : noCards;
  return {
    phase: held.phase,
    error: held.phase === 'failed' ? held.error : undefined,
    retry: held.refresh,
    cards,
    availability,
    card: selectCard(cards, { fixedToken, chosen }),
    choose,
  };
}
