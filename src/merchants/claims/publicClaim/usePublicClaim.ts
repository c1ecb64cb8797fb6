/*
 * Joins one claim to its page. The campaign is loaded publicly and given to the claim object
 * through show, which lets it act; polling then refreshes the claim, and its store drives the
 * rendering. A refusal flows back the other way and reloads the campaign. Leaving clears the saved
 * claim before it navigates.
 */
import { useEffect, useRef, useSyncExternalStore } from 'react';

import type { PublicClaimTarget } from '@/environment/claimLinks';
import { useClock } from '@/loading/useClock';
import { useLoaded } from '@/loading/useLoaded';
import { usePolling } from '@/loading/usePolling';
import { useRemade } from '@/loading/useRemade';
import { goBack, replaceRoute } from '@/platform/navigation';
import { accepted } from '@/services/api/accepted';
import {
  claimPublicCampaign,
  getMyPublicClaim,
  getPublicClaimDetail,
} from '@/services/api/publicClaims';
import { authStore, useRuns } from '@/session';

import {
  bindAppClipClaim,
  clearPendingPublicClaim,
  discardAppClipHandoff,
  finishAppClipClaim,
  recoverAppClipClaim,
} from '../../public/pendingClaims';
import { createPublicClaim } from './createPublicClaim';

const FOLLOW_MS = 3000;

export function usePublicClaim(target: PublicClaimTarget) {
  const { campaignId, environment } = target;
  const runs = useRuns();
  const campaign = useLoaded(() => accepted(getPublicClaimDetail(campaignId)), [campaignId], {
    isPublic: true,
  });
  // Depends on the target's two values and not on the object, so a new but equal target is no
  // reason to start over and lose which steps were taken.
  const claim = useRemade(
    () =>
      createPublicClaim({
        target: { campaignId, environment },
        runs,
        getMyPublicClaim,
        claimPublicCampaign,
        clearPendingPublicClaim,
        getUserId: async () => (await authStore.getAuthUser())?.id,
        recoverAppClipClaim,
        bindAppClipClaim,
        finishAppClipClaim,
        discardAppClipHandoff,
      }),
    [campaignId, environment, runs],
  );
  const state = useSyncExternalStore(claim.subscribe, claim.getSnapshot);
  // Also after its end: what the server says then still holds.
  usePolling(() => claim.refresh(), [claim], { everyMs: FOLLOW_MS });

  const offer = campaign.phase === 'ready' ? campaign.data : undefined;
  useEffect(() => {
    if (offer) claim.show(offer);
  }, [claim, offer]);
  // Whoever is refused reads why: the campaign may have sold out or ended since it was loaded.
  const { problem } = state;
  const { reload } = campaign;
  // Each attempt clears the problem first, so the same refusal twice in a row reloads twice.
  useEffect(() => {
    if (problem) void reload();
  }, [problem, reload]);
  // Start and expiry are the moments at which time alone changes whether the campaign can be
  // claimed.
  const nowMs = useClock(offer ? [Date.parse(offer.startsAt), Date.parse(offer.expiresAt)] : []);

  const isLeaving = useRef(false);
  /** Whoever has seen the claim isn't led to it again; whoever has yet to sign in is. */
  const leaveWith = (navigate: () => void) => async () => {
    // A second press while the claim is being cleared is dropped, or it would navigate twice.
    if (isLeaving.current) return;
    isLeaving.current = true;
    // A failed clearing is swallowed so that it can't keep anyone on the page.
    if (!state.isSignedOut) await clearPendingPublicClaim(target).catch(() => {});
    isLeaving.current = false;
    navigate();
  };

  return {
    ...state,
    campaign,
    nowMs,
    claim: claim.claim,
    leave: leaveWith(goBack),
    openWallet: leaveWith(() => replaceRoute('/(tabs)')),
  };
}
