import { useIsFocused } from 'expo-router';
import { useEffect, useState } from 'react';

import type { WelcomeGiftTarget } from '@/environment/claimLinks';
import { useClock } from '@/loading/useClock';
import { useLoaded } from '@/loading/useLoaded';
import { openRoute, replaceRoute } from '@/platform/navigation';
import { accepted } from '@/services/api/accepted';
import { isUnjudged } from '@/services/api/apiError';
import { getWelcomeGift } from '@/services/api/publicClaims';
import { useAccountOwner } from '@/session';

import { clearWelcomeGift, rememberWelcomeGift } from '../../public/pendingClaims';

export function useWelcomeGift({ merchantId, environment }: WelcomeGiftTarget) {
  const { owner } = useAccountOwner();
  const isFocused = useIsFocused();
  const gift = useLoaded(() => accepted(getWelcomeGift(merchantId)), [merchantId], {
    isPublic: true,
  });
  const offer = gift.phase === 'ready' ? gift.data : undefined;
  const campaignId = offer?.id;
  const nowMs = useClock(offer ? [Date.parse(offer.startsAt), Date.parse(offer.expiresAt)] : []);
  const [hasFailedToSave, setFailedToSave] = useState(false);

  // Below the sign-in page this one sees the new account first. What it opened there would be swept away
  // with it when the tabs open, so the gift stays saved until it is opened from them.
  const isClaimable = owner !== null && isFocused;
  // An app that is closed before the server has spoken offers the gift again; whoever goes back doesn't want it.
  const isKnown = gift.phase === 'ready' || (gift.phase === 'failed' && !isUnjudged(gift.error));
  useEffect(() => {
    if (!isClaimable) return;
    const clear = () => void clearWelcomeGift({ merchantId, environment }).catch(() => {}); // it ages by itself
    if (!isKnown) return clear;
    clear();
  }, [isClaimable, isKnown, merchantId, environment]);
  useEffect(() => {
    if (isClaimable && campaignId) replaceRoute('/public-claim', { campaignId });
  }, [isClaimable, campaignId]);

  return {
    /** Missing while it loads, and for whoever is signed in: the claim's page is about to open. */
    offer: owner ? undefined : offer,
    hasFailed: gift.phase === 'failed' || hasFailedToSave,
    error: gift.phase === 'failed' ? gift.error : undefined,
    nowMs,
    reload() {
      setFailedToSave(false);
      void gift.refresh();
    },
    signIn: () =>
      rememberWelcomeGift({ merchantId, environment }).then(
        () => openRoute('/login'),
        () => setFailedToSave(true),
      ),
  };
}
