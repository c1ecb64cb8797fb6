/*
 * Loads assets and profile independently and joins them into one result for the form. Only the
 * assets decide phase and error: a profile that is late or failed is just undefined. The session
 * comes from the same load as the assets, so the two can't belong to different loads.
 */
import { useEffect } from 'react';

import { useLoaded } from '@/loading/useLoaded';
import { accepted } from '@/services/api/accepted';
import { getConsumerAssets } from '@/services/api/assets';
import { getConsumerProfile } from '@/services/api/profile';
import type { EffectiveAsset } from '@/services/api/types';
import { subscribeSessionOwner } from '@/session';

/**
 * Shared, so that the assets keep their identity between renders while none are loaded.
 */
const nothing: EffectiveAsset[] = [];

async function loadAssets() {
  const assets = await accepted(getConsumerAssets());
  if (!Array.isArray(assets)) throw new TypeError('The answer is no list.');
  return assets;
}

/**
 * Throws the error again after logging it; otherwise a failed load would pass for a ready one with
 * undefined data.
 */
function log(what: string) {
  return (error: unknown) => {
    console.error(what, error);
    throw error;
  };
}

/** What the person holds, and the session that it was loaded with. */
export function useTransferWallet() {
  const wallet = useLoaded(
    async (session) => ({
      session,
      assets: await loadAssets().catch(log('Failed to load transfer assets:')),
    }),
    [],
    { isFinancial: true },
  );
  const profile = useLoaded(
    () => accepted(getConsumerProfile()).catch(log('Failed to load consumer profile:')),
    [],
  );

  // Payments compare the session with the present one: a renewed token mustn't look like another person.
  const { reload } = wallet;
  useEffect(() => subscribeSessionOwner(() => void reload()), [reload]);

  const held = wallet.phase === 'ready' ? wallet.data : undefined;
  return {
    phase: wallet.phase,
    error: wallet.phase === 'failed' ? wallet.error : undefined,
    session: held?.session,
    assets: held?.assets ?? nothing,
    profile: profile.phase === 'ready' ? profile.data : undefined,
    reload: wallet.refresh,
  };
}
